#include "PayBaseWebViewController.h"

#include <core/forms/FormScreen.h>
#include <core/widgets/notices/LibraryHuds.h>
#include <kit/screens/NavigationController.h>
#include <kit/storage/Bundle.h>
#include <session/Endpoints.h>
#include <session/LoginAndRegister.h>

namespace {

constexpr int pageTimeout = 10'000; // milliseconds

QString identity()
{
    return Address::filled(
        u"userId=%@&sessionId=%@&ChangeOrg=00000000-0000-0000-0000-000000000000&token=%@"_s,
        {session()->getUserID(), session()->getSessionId(), Bundle::infoText(u"PasswordProtectToken"_s)});
}

} // namespace

void PayBaseWebViewController::describe(const QString &path, const QList<AddressRule> &rules,
                                        std::function<void()> close)
{
    const auto start = [place = Endpoints::base(u"wyr"_s) + path] {
        return PageRequest{
            .address = place + u'?' + identity(), .withCredential = true, .timeout = pageTimeout};
    };
    WebScreen::describe({.color = m_color,
                         .pageName = u"password page"_s,
                         .start = start,
                         .waiting = {WebWaiting::FirstLoad, u"加载中"_s},
                         .rules = rules,
                         .backRules = {{{}, [this] { WebScreen::close(); }}},
                         .close = std::move(close)});
}

void PayBaseWebViewController::describeAnswers(std::function<ViewController *(ViewController *)> notice)
{
    using enum AddressRule::Who;
    const auto showNotice = [this, notice = std::move(notice)](const PageNavigation &) {
        if (!isOnTop()) return;
        const QList<ViewController *> &screens = navigationController()->screens();
        navigationController()->push(notice(screens.value(screens.indexOf(this) - 1)));
    };
    describe(u"/PasswordProtect/GetPassQuestion"_s,
             {{Address::pathEndsWith(u"PayByGold"_s), MainFrame,
               [this](const PageNavigation &) { WebScreen::close(); }},
              {Address::pathEndsWith(u"PasswordProtect/Information"_s), MainFrame, showNotice},
              {Address::pathEndsWith(u"SetPassword"_s), MainFrame,
               [this](const PageNavigation &) { nav()->setTitle(u"设置交易密码"_s); },
               AddressRule::Verdict::Undecided}});
}

// To whom no login has given a credential, the page could only say so.
void PayBaseWebViewController::viewDidLoad()
{
    waitForLoad();
    session()->whenCredentialIsReady(this, [this](const QString &credential) {
        if (!credential.isEmpty()) return WebScreen::viewDidLoad();
        LibraryHuds::say(u"没有网络"_s, this, LibraryHuds::offlineTime);
        fail({LoadEnd::Offline, {}});
    });
}

LoginPayBaseWebView::LoginPayBaseWebView(const QString &title)
    : PayBaseWebViewController(title, FormScreen::faceColor())
{
}
