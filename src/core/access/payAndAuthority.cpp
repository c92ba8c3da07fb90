#include "payAndAuthority.h"

#include "ReadingCalls.h"

#include <core/doors/AccountDoors.h>
#include <core/doors/ReadingDoors.h>
#include <core/lists/NewsRow.h>
#include <core/state/Notifications.h>
#include <core/state/PresentUser.h>
#include <core/state/UserControl.h>
#include <core/widgets/notices/LibraryHuds.h>
#include <core/widgets/notices/Toasts.h>
#include <kit/screens/DrawerController.h>
#include <kit/screens/NavigationController.h>
#include <kit/screens/PhoneWindow.h>
#include <kit/text/Values.h>
#include <session/ServiceLibrary.h>

namespace {

constexpr int organisationOwner = 1;
enum PublishMethod { AsArticle = 0, AsPhotoSet = 1 };

QList<payAndAuthority *> &runningChecks()
{
    static QList<payAndAuthority *> checks;
    return checks;
}

} // namespace

void payAndAuthority::check(const News &item, const ReadingCaller &caller, ViewController *screen, Open open,
                            const QString &title)
{
    if (!makeWayFor(item, screen)) return;
    const bool knowsPrices = caller.prices == ReadingCaller::Prices::InRecord;
    if ((knowsPrices && !item.isPaid()) || ReadMarks::has(item)) return open(item, false);
    auto *check = new payAndAuthority(item, caller, screen, std::move(open), title);
    knowsPrices ? check->precheck() : check->askPrice();
}

void payAndAuthority::isCanRead(const News &item, const QString &title)
{
    if (makeWayFor(item, nullptr))
        (new payAndAuthority(item, ReadingCallers::nobody, nullptr, {}, title))->askOwner();
}

// An item that is being paid for needs no second check: the first one is about to open it.
bool payAndAuthority::makeWayFor(const News &item, const ViewController *screen)
{
    for (payAndAuthority *older : QList(runningChecks()))
        if (older->m_screen == screen) older->abandon();
    return std::ranges::none_of(runningChecks(), [&](const payAndAuthority *other) {
        return other->m_stage == Stage::Trading && other->m_item.newsId == item.newsId;
    });
}

payAndAuthority::payAndAuthority(const News &item, const ReadingCaller &caller, ViewController *screen,
                                 Open open, const QString &title)
    : QObject(PhoneWindow::key()), m_item(item), m_caller(caller), m_screen(screen), m_open(std::move(open)),
      m_title(title), m_terms(ReadingTerms::of(item))
{
    runningChecks().append(this);
    if (screen) followReader(screen);
    PresentUser::follow(this, [this] { goesOn(); });
    if (PhoneWindow *window = PhoneWindow::key())
        connect(window->overlayList(), &ScreenList::rowsInserted, this,
                [this, window] { screenWasLaid(window->overlays().constLast()); });
}

payAndAuthority::~payAndAuthority()
{
    runningChecks().removeOne(this);
    if (m_alert) m_alert->dismiss();
}

void payAndAuthority::askPrice()
{
    if (m_caller.prices == ReadingCaller::Prices::AskedBehindSign || UserControl::hasCerUserLogin())
        showSign();
    ReadingCalls::queryNewsGold(m_item.newsId, this, [this](const BSAPIResponse &response) {
        if (goesOn()) priceArrived(response);
    });
}

// The platform says itself that an item has gone; an error says nothing about it.
void payAndAuthority::priceArrived(const BSAPIResponse &response)
{
    const bool isAnswer = response.jsonResponse.isObject() || response.dataResponse == "null";
    if (response.resStatusCode != 200 || !isAnswer) return sayOffline();
    const auto terms = ReadingTerms::fromPriceReply(response.jsonResponse);
    if (!terms) return tell(u"提醒"_s, u"文章已删除"_s);
    m_terms = *terms;
    precheck();
}

void payAndAuthority::precheck()
{
    if (m_terms.isFree()) return open();
    if (!APIRequest::isReachable()) return sayOffline();
    if (!UserControl::needsLogin()) return askOwner();
    end();
    if (m_caller.login == ReadingCaller::Login::ThroughPager)
        NotificationCenter::instance().post(Notifications::loginWanted);
    else
        AccountDoors::open().login(nullptr);
}

void payAndAuthority::askOwner()
{
    m_userId = UserControl::userId();
    showSign();
    NetEngine::sharedInstance()->getAppOwnerType(this,
                                                 then([this](const QJsonObject &owner) { showIsZu(owner); }));
}

// For an organisation, one of its people stands as the owner.
void payAndAuthority::showIsZu(const QJsonObject &owner)
{
    if (Values::integer(owner[u"OwnerType"]) != organisationOwner)
        return hasReadOrNo(NetEngine::subId(), u""_s);
    const QString orgId = Values::text(owner[u"OwnerId"]);
    const Step named = [this, orgId](const QJsonObject &organisation) {
        hasReadOrNo(Values::text(organisation[u"SubId"]), orgId);
    };
    NetEngine::sharedInstance()->appOrgForeignInfo(orgId, this, then(named));
}

void payAndAuthority::hasReadOrNo(const QString &ownerId, const QString &orgId)
{
    if (m_terms.belongsTo(m_userId, ownerId)) return open();
    const Step known = [this, orgId](const QJsonObject &bought) {
        if (Values::integer(bought[u"Data"]) == 1) return open();
        ReadingCalls::getExistTypesOfUser(m_userId, orgId, this,
                                          then([this](const QJsonObject &reply) { groupsArrived(reply); }));
    };
    // A refusal may say "not bought", and nobody is charged twice.
    ReadingCalls::queryReadNews(m_item.newsId, m_userId, this, [this, known](const BSAPIResponse &response) {
        take(response.resStatusCode == 200 ? response.jsonResponse : QJsonValue(), known);
    });
}

void payAndAuthority::groupsArrived(const QJsonObject &reply)
{
    QStringList groups;
    for (const QJsonValue group : reply[u"Content"].toArray()) groups.append(Values::text(group[u"Id"]));
    m_right = m_terms.rightOf(groups, m_caller.freeAtPriceZero);
    if (m_right.kind == ReadingRight::Free) return open();
    if (m_right.kind == ReadingRight::Priced) return askToPay();
    if (m_terms.prices.isEmpty() && !APIRequest::isReachable()) return sayOffline();
    tell(u"提示"_s, u"亲！你没有该文章的查看权限哦"_s);
}

void payAndAuthority::open()
{
    end();
    m_open ? m_open(m_item, false) : expush_mo();
}

void payAndAuthority::openPaid()
{
    const NavigationController *navigation = m_screen ? m_screen->navigationController() : nullptr;
    navigation && navigation->hasAppeared() && !m_isCovered ? m_open(m_item, true) : expush_mo();
}

void payAndAuthority::expush_mo()
{
    const int method = m_item.publishMethod;
    if ((method != AsArticle && method != AsPhotoSet) || !PhoneWindow::key()) return;
    const auto &door = method == AsPhotoSet ? ReadingDoors::open().photoSet : ReadingDoors::open().article;
    ReadMarks::set(m_item);
    Reading reading{m_item, m_title, Origin::OverWindow};
    if (method == AsPhotoSet) reading.gallery.sourceNews = m_item;
    PhoneWindow::key()->lay(new NavigationController(door(reading)));
}

void payAndAuthority::tell(const QString &title, const QString &message)
{
    ask(title, message, {u"确定"_s}, [this](const Alert &) { end(); });
}

void payAndAuthority::sayOffline()
{
    end();
    Toasts::displayHudError(LibraryHuds::failureWords(u"网络连接失败啦!请连接网络"_s));
}

// Whoever goes on has given up what is still looked up. Under an alert nobody can.
void payAndAuthority::followReader(const ViewController *screen)
{
    connect(screen, &QObject::destroyed, this, &payAndAuthority::abandon);
    connect(screen, &ViewController::appearedChanged, this, [this, screen] {
        if (!screen->hasAppeared()) abandon();
    });
    for (const ViewController *carrier = screen; carrier; carrier = carrier->parentController())
        if (const auto *drawer = qobject_cast<const DrawerController *>(carrier))
            connect(drawer, &DrawerController::openChanged, this, &payAndAuthority::abandon);
}

// Over the article of a push, the price would seem to be that article's.
void payAndAuthority::screenWasLaid(const ViewController *screen)
{
    if (qobject_cast<const NavigationController *>(screen)) m_isCovered = true;
    if (m_isCovered || !Alert::current()) abandon();
}

void payAndAuthority::abandon()
{
    if (m_stage == Stage::Asking) end();
}

void payAndAuthority::end()
{
    m_stage = Stage::Ended;
    runningChecks().removeOne(this);
    hideSign();
    if (m_alert) m_alert->dismiss();
    deleteLater();
}

// Ends a check whose screen or user has gone.
bool payAndAuthority::goesOn()
{
    const bool isBeforeReader = m_screen && m_screen->navigationController() && m_screen->hasAppeared();
    const bool screenHasGone = m_open && !isBeforeReader;
    const bool userHasGone = !m_userId.isEmpty() && m_userId != UserControl::userId();
    if (screenHasGone || m_isCovered || userHasGone) abandon();
    return m_stage == Stage::Asking;
}

// An error page is no answer: it would read as "not bought", or as "no password".
void payAndAuthority::take(const QJsonValue &reply, const Step &step)
{
    if (goesOn()) reply.isObject() ? step(reply.toObject()) : sayOffline();
}

NetEngine::Callback payAndAuthority::then(Step step)
{
    return [this, step = std::move(step)](const BSAPIResponse &response) {
        const bool isAnswer = response.resStatusCode == 200 && response.retCode != BSAPIResponse::Refused;
        take(isAnswer ? response.jsonResponse : QJsonValue(), step);
    };
}

void payAndAuthority::send(const LibraryCall &call, Step step)
{
    showSign();
    call.send(this, [this, step = std::move(step)](const LibraryReply &reply) { take(reply.json(), step); });
}

void payAndAuthority::ask(const QString &title, const QString &message, const QStringList &buttons,
                          std::function<void(const Alert &)> confirmed, const QList<Alert::Field> &fields)
{
    hideSign();
    const auto pressed = [this, last = buttons.size() - 1, confirmed = std::move(confirmed)](int button) {
        if (!goesOn()) return;
        if (!APIRequest::isReachable()) return sayOffline();
        button == last ? confirmed(*m_alert) : end();
    };
    m_alert = Alert::show(title, message, buttons, this, pressed, fields);
}

void payAndAuthority::showSign(Sign sign)
{
    if (m_sign) return;
    const bool holds = sign == Sign::HoldsScreen && m_screen;
    m_sign = Hud::show({.text = u"加载中..."_s, .waiting = true, .canBeLeft = true, .holdsNothing = !holds},
                       holds ? m_screen.get() : nullptr);
}

void payAndAuthority::hideSign()
{
    if (Hud *sign = std::exchange(m_sign, nullptr)) sign->hide();
}
