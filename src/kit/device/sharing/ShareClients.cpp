/*
 * Hands a share to a sheet and brings the answer back. send() and compose() both go through
 * present(). A code for send() returns as an address given to the opener, which handleOpenURL()
 * can take apart for the delegate; compose() calls its asker directly. The address is made and
 * checked with the registered key, so that must stay the same in between.
 */
#include "ShareClients.h"

#include "HandOverSheet.h"

#include <QMap>
#include <kit/screens/PhoneWindow.h>

namespace ShareClients {

namespace {

constexpr int qqNotInstalled = 1;

struct Clients
{
    QMap<App, QString> keys;
    QList<App> missing;
    int qqSendCode = 0;
    std::function<void(const QString &)> opener;
    std::optional<Message> sent;
    // Does not own the sheet: it turns null when the sheet is deleted, and answer() then does
    // nothing.
    QPointer<HandOverSheet> sheet;
};

Clients &clients()
{
    static Clients clients;
    return clients;
}

// All but the code: "wb4711://response?code=". A WeChat key is a whole scheme.
QString answerAddress(App app)
{
    const QString key = registeredKey(app);
    const QString prefix = app == App::WeChat ? u"wx"_s : app == App::Weibo ? u"wb"_s : u"tencent"_s;
    return (key.startsWith(prefix) ? key : prefix + key) + u"://response?code="_s;
}

HandOverSheet::Codes codesOf(App app)
{
    // These are values of ComposeResult, for compose() casts the code back to it.
    if (app == App::TextMessages) return {.success = Sent, .cancel = Cancelled};
    return {.success = 0, .cancel = app == App::WeChat ? -2 : app == App::QQ ? -4 : -1};
}

void present(const Message &message, std::function<void(int)> ended)
{
    // Kept before the window is looked for, so takeSent() has the message even without a window.
    clients().sent = message;
    PhoneWindow *window = PhoneWindow::key();
    if (!window) return;
    clients().sheet = new HandOverSheet(message, codesOf(message.app), std::move(ended));
    window->lay(clients().sheet);
}

} // namespace

void registerApp(App app, const QString &key) { clients().keys.insert(app, key); }

QString registeredKey(App app) { return clients().keys.value(app); }

bool isInstalled(App app) { return !clients().missing.contains(app); }

int send(const Message &message)
{
    if (!isInstalled(message.app)) return qqNotInstalled;
    // A refusal set for QQ returns at once: no sheet opens and no answer follows.
    if (message.app == App::QQ && clients().qqSendCode != 0) return clients().qqSendCode;
    // The opener is looked up when the answer comes, so one that is set after this call still gets
    // it.
    present(message, [app = message.app](int code) {
        if (clients().opener) clients().opener(answerAddress(app) + QString::number(code));
    });
    return 0;
}

void compose(const QString &body, QObject *context, std::function<void(ComposeResult)> finished)
{
    present({.app = App::TextMessages, .text = body},
            [asker = QPointer(context), finished = std::move(finished)](int code) {
                // When the context is gone, or was null from the start, `finished` is not called.
                if (asker) finished(ComposeResult(code));
            });
}

void setUrlOpener(std::function<void(const QString &)> opener) { clients().opener = std::move(opener); }

bool handleOpenURL(App app, const QString &address, Delegate &delegate)
{
    const QString beginning = answerAddress(app);
    if (app == App::TextMessages || !address.startsWith(beginning)) return false;
    bool isNumber = false;
    // All that follows the beginning must be one number: "-2" passes, "0&x=1" does not.
    const int code = address.sliced(beginning.size()).toInt(&isNumber);
    if (!isNumber) return false;
    if (app == App::WeChat) delegate.onWeChatResp(code);
    if (app == App::QQ) delegate.onQQResp(code);
    if (app == App::Weibo) delegate.didReceiveWeiboResponse(code);
    return true;
}

void setInstalled(App app, bool installed)
{
    clients().missing.removeAll(app);
    if (!installed) clients().missing.append(app);
}

void setQQSendCode(int code) { clients().qqSendCode = code; }

void answer(int code)
{
    if (clients().sheet) clients().sheet->end(code);
}

std::optional<Message> takeSent() { return std::exchange(clients().sent, std::nullopt); }

} // namespace ShareClients
