/*
 * Backs the About page, whose QML reads the title bar and version from here and calls the tap
 * methods. Feedback and publisher info each open through a shared object, which gets its colour
 * first and then the app's and user's details along with the place to show itself.
 */
#include "aboutViewController.h"

#include <about/feedback/ZVFeedback.h>
#include <about/publisher/ZVPublisherInfo.h>
#include <core/doors/AccountDoors.h>
#include <core/service/NetEngine.h>
#include <core/state/UserControl.h>
#include <core/widgets/bar/WayBack.h>
#include <kit/dialogs/Alert.h>
#include <kit/storage/Bundle.h>
#include <session/LoginAndRegister.h>

aboutViewController::aboutViewController()
    : ViewController(u"News/About/AboutView.qml"_s), m_nav(barWithWayBack(u"关于"_s, this))
{
}

QString aboutViewController::version() const { return u"版本号:"_s + Bundle::infoText(Bundle::version); }

void aboutViewController::tapFeedback()
{
    // The tap ends with the login; this method does not go on to the feedback afterwards, so the
    // user taps again.
    if (UserControl::needsLogin()) return AccountDoors::open().login(nullptr);
    ZVFeedback *feedback = ZVFeedback::sharedZVFeedback();
    // The shared object outlives this screen, so the colour is set anew at each tap and follows
    // the current theme.
    feedback->setZVFBCustomColor(UserControl::themeColor());
    feedback->showZVFeedbackViewOnParentView(this, {.appID = NetEngine::appId(),
                                                    .userID = UserControl::userId(),
                                                    .userName = session()->getUserAccount(),
                                                    .packageID = Bundle::info(u"PACKID"_s).toString(),
                                                    .authContent = UserControl::applicationContext()});
}

void aboutViewController::tapPublisher()
{
    // Ignores a tap that arrives when another screen already lies over this one, so a quick second
    // tap does not open the card twice.
    if (!isOnTop()) return;
    ZVPublisherInfo *publisher = ZVPublisherInfo::sharedZVPublisherInfo();
    publisher->setZVPICustomColor(UserControl::themeColor(), u"发布者信息"_s);
    publisher->showZVIHManageViewWithNav(navigationController(), NetEngine::appId(), NetEngine::subId(),
                                         UserControl::applicationContext());
}

void aboutViewController::tapCheckUpdates() { Alert::show(u"提示"_s, u"已是最新版本"_s, {u"知道了"_s}); }
