/*
 * Shows a user first with what the page was given or the phone knows, then with the replies to two
 * requests, one for the basic data and one for the level. Both go through ask, which handles the
 * waiting state, failures and the change signal. They share one context object, made in
 * viewDidLoad before anything is asked; replacing it drops the replies still due for a former
 * user. Login and logout arrive as notifications, and followSession decides whether the page
 * changes its user.
 */
#include "HPPersonalInfoViewController.h"

#include <core/service/NetEngine.h>
#include <kit/dialogs/Hud.h>
#include <kit/screens/NavigationController.h>
#include <kit/storage/Bundle.h>
#include <kit/text/Values.h>
#include <session/LoginAndRegister.h>
#include <session/SessionNames.h>
#include <square/data/HDCommonCore.h>
#include <square/data/HDHttpRequest.h>
#include <square/data/HDUserDefault.h>

namespace {

constexpr int personalMessageTime = 2'000;

// Blank text becomes empty here, so the getters need only isEmpty to choose their fallbacks.
QString unlessBlank(const QString &text) { return HDCommonCore::isBlankString(text) ? QString() : text; }

} // namespace

HPPersonalInfoViewController::HPPersonalInfoViewController(const QColor &skinColor, int integrationType)
    : HPPersonalInfoViewController({}, {}, {}, skinColor, integrationType)
{
    // The blank id passed on above makes the page follow the session. No name or picture came with
    // it, so they are taken from the phone.
    m_user = presentReader();
}

// m_followsSession is declared before m_userId and so is set before it is read for the choice of
// the id; keep that order in the header.
HPPersonalInfoViewController::HPPersonalInfoViewController(const QString &userId, const QString &userName,
                                                           const QString &userIcon, const QColor &skinColor,
                                                           int integrationType)
    : ViewController(u"News/Square/PersonalInfoView.qml"_s),
      m_nav(CustomNav::commonCustomNav({}, this, {[this] { close(true); }}, {})),
      m_integrationType(integrationType), m_followsSession(HDCommonCore::isBlankString(userId)),
      m_userId(m_followsSession ? session()->getUserID() : userId),
      m_userAppId(Bundle::infoText(Bundle::appId)), m_user{.defaultName = unlessBlank(userName),
                                                           .iconUrl = unlessBlank(userIcon)},
      m_isShowMyOrderList(integrationType != WithoutOrders)
{
    m_nav->setColor(skinColor.isValid() ? skinColor : QColor(Qt::red));
    m_nav->putTitleBesideBack();
    setTitleText({});
    NotificationCenter &center = NotificationCenter::instance();
    center.observe(Notifications::loginOut, this, [this](const Notification &) { zvLoginPlugLogout(); });
    center.observe(Notifications::loginIn, this, [this](const Notification &) { followSession(); });
}

void HPPersonalInfoViewController::setTitleText(const QString &text)
{
    // Null and empty differ here: {} gives 个人主页, while an empty text that is not null leaves the
    // title empty.
    setTitle(text.isNull() ? u"个人主页"_s : text);
    m_nav->setTitle(title());
}

ViewController *HPPersonalInfoViewController::kept(ViewController *screen)
{
    // A screen that has a parent stays with it; one without is adopted and goes with the page. The
    // members are QPointers, so a screen that its owner destroys reads as null.
    if (screen && !screen->parent()) screen->setParent(this);
    return screen;
}

// As the phone knows an official user, until the service has answered.
HPPersonalInfoViewController::Known HPPersonalInfoViewController::presentReader()
{
    if (!session()->isUserOfficialLogin()) return {};
    return {.name = HDUserDefault::userName(),
            .iconUrl = HDUserDefault::userIcon(),
            .mood = HDUserDefault::userMood()};
}

QString HPPersonalInfoViewController::userName() const
{
    // The name from the service or the phone goes first, then the one the page was made with, then
    // 佚名.
    if (!m_user.name.isEmpty()) return m_user.name;
    return m_user.defaultName.isEmpty() ? u"佚名"_s : m_user.defaultName;
}

QString HPPersonalInfoViewController::userMood() const
{
    return m_user.mood.isEmpty() ? u"这个家伙很懒，什么都没有留下"_s : m_user.mood;
}

void HPPersonalInfoViewController::viewDidLoad()
{
    // The rows are made once, so the host's settings count only up to here. Each row is told
    // whether it is the first and the last of its section, judged by text, so the texts within a
    // section must differ.
    for (const QStringList &section : itemNameList())
        for (const QString &text : section)
            m_rows.append({{text, text == section.first(), text == section.last()}});
    m_requests = std::make_unique<QObject>();
    getUserInfoFromServer();
    getUserLevelFromServer();
}

void HPPersonalInfoViewController::viewWillAppear()
{
    // The flag is cleared before asking. Without a network fail sets it again at once, and
    // clearing it afterwards would lose that, so the next appearance would not ask.
    if (!std::exchange(m_shouldReloadNameAndIcon, false)) return;
    getUserInfoFromServer();
    if (m_user.level.isEmpty()) getUserLevelFromServer();
}

void HPPersonalInfoViewController::zvLoginPlugLogout()
{
    if (m_integrationType == StaysAtLogout) return followSession();
    // Queued, so that the page is popped only after the notification has been delivered, and not
    // while its own handler is still running.
    QMetaObject::invokeMethod(
        this, [this] { close(false); }, Qt::QueuedConnection);
}

void HPPersonalInfoViewController::followSession()
{
    // A page that was made for a certain user keeps that user, whoever logs in.
    if (!m_followsSession) return;
    // exchange gives back the former id. If the same user logs in again, what is known stays on
    // show until the replies come.
    if (std::exchange(m_userId, session()->getUserID()) != session()->getUserID()) {
        m_user = presentReader();
        Q_EMIT userChanged();
    }
    if (!m_requests) return; // it will ask when it is shown
    // The requests that end here no longer call back, so it is left to the two new ones to end the
    // waiting.
    m_requests = std::make_unique<QObject>();
    getUserInfoFromServer();
    getUserLevelFromServer();
}

// With whatever it has opened.
void HPPersonalInfoViewController::close(bool animated)
{
    NavigationController *navigation = navigationController();
    // The page goes by returning to the screen below it: from place 2 to the one at place 1. As
    // the root, at 0, or in no stack, at -1, it stays.
    const qsizetype place = navigation ? navigation->screens().indexOf(this) : -1;
    if (place > 0) navigation->popTo(navigation->screens().at(place - 1), animated);
}

void HPPersonalInfoViewController::getUserInfoFromServer()
{
    ask(SquareAddress::user(u"GetUserBasicInfoNew"_s), [this](const QJsonObject &reply) {
        m_user.iconUrl = unlessBlank(Values::text(reply.value(u"HeadIcon")));
        m_user.mood = unlessBlank(Values::text(reply.value(u"Description")));
        m_user.name = unlessBlank(Values::text(reply.value(u"Name")));
    });
}

void HPPersonalInfoViewController::getUserLevelFromServer()
{
    ask(SquareAddress::growth(u"GetUserKQLevelByUserID"_s), [this](const QJsonObject &reply) {
        // Only a JSON number counts as a level. Anything else empties the field, which is shown as
        // 0 and lets a later reload ask for the level again.
        const QJsonValue level = reply.value(u"Level");
        m_user.level = level.isDouble() ? Values::text(level) : QString();
    });
}

void HPPersonalInfoViewController::ask(const QString &address, std::function<void(const QJsonObject &)> take)
{
    if (!APIRequest::isReachable()) return fail(u"网络链接出问题了，请您再试试"_s);
    setWaiting(true);
    // take only stores the reply; the signal follows it, so that the getters already give the new
    // values.
    const auto complete = [this, take = std::move(take)](const QJsonValue &reply) {
        setWaiting(false);
        take(reply.toObject());
        Q_EMIT userChanged();
    };
    HPHttpRequest::requestWithURL(address, QJsonObject{{u"userId"_s, m_userId}}, m_requests.get(), complete,
                                  [this] { fail(u"您的网络不太好哦！"_s); });
}

void HPPersonalInfoViewController::setWaiting(bool waits)
{
    // Two requests that start together announce the waiting only once, since the second finds it
    // already set.
    if (std::exchange(m_waits, waits) != waits) Q_EMIT waitingChanged();
}

// Said in the place of the waiting sign, and of what was said before. The next appearance asks again.
void HPPersonalInfoViewController::fail(const QString &text)
{
    m_shouldReloadNameAndIcon = true;
    setWaiting(false);
    // The pointer reads as null once the message is destroyed, so an old one is hidden only while
    // it still exists.
    if (m_message) m_message->hide();
    m_message = Hud::show({.text = text, .lifetime = personalMessageTime}, this);
}
