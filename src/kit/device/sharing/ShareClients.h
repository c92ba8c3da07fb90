#pragma once

#include <QByteArray>
#include <QString>
#include <functional>
#include <optional>

class QObject;

// The apps that take what a reader shares: WeChat, QQ, Weibo and the composer of text messages. A desktop has
// none of them. Here a sheet stands in for each: it shows what the app would get, and offers the clipboard.
namespace ShareClients {

enum class App { WeChat, QQ, Weibo, TextMessages };
enum class Scene { Chat, Timeline }; // the timeline is WeChat's moments, or Qzone
enum ComposeResult { Cancelled = 0, Sent = 1, Failed = 2 };

struct Message
{
    App app = App::WeChat;
    Scene scene = Scene::Chat;
    QString title;
    QString text;
    QString link;
    QByteArray picture;
    QString mediaTag; // WeChat's name for the kind of content
};

// Is told how a share has ended in the other app. 0 is success in all three.
class Delegate
{
public:
    virtual ~Delegate() = default;
    virtual void onWeChatResp(int errorCode) = 0;
    virtual void onQQResp(int result) = 0;
    virtual void didReceiveWeiboResponse(int statusCode) = 0;
};

void registerApp(App app, const QString &key);
QString registeredKey(App app);
bool isInstalled(App app);

// To WeChat, QQ or Weibo, which answer later by opening an address of this app. Only QQ tells a send code:
// 0 when it has taken the message.
int send(const Message &message);
// Lets the reader edit the text and send it.
void compose(const QString &body, QObject *context, std::function<void(ComposeResult)> finished);

// Who gets the addresses by which other apps return.
void setUrlOpener(std::function<void(const QString &address)> opener);
// Tells the delegate what the address says. False for one that is not this app's answer.
bool handleOpenURL(App app, const QString &address, Delegate &delegate);

// For tests.
void setInstalled(App app, bool installed);
void setQQSendCode(int code);
// Ends the share under way with this code of its app.
void answer(int code);
// What was handed over last, once.
std::optional<Message> takeSent();

} // namespace ShareClients
