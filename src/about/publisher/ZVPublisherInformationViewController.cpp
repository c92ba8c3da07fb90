#include "ZVPublisherInformationViewController.h"

#include "ZVPContentIWebViewController.h"
#include "ZVPINetEngine.h"

#include <core/widgets/bar/WayBack.h>
#include <core/widgets/notices/Toasts.h>
#include <core/widgets/outside/PhoneCall.h>
#include <kit/Clock.h>
#include <kit/Log.h>
#include <kit/device/OutsideApps.h>
#include <kit/network/WebAddress.h>
#include <kit/screens/NavigationController.h>
#include <kit/text/JsonText.h>

namespace {

// A record of which nothing could be shown is an error in disguise.
bool tellsSomething(PublisherLookup::Step step, const QJsonValue &reply)
{
    return step == PublisherLookup::OwnerType ? reply.isObject()
                                              : PublisherInfo::from(reply) != PublisherInfo();
}

void dial(const QString &number)
{
    qCInfo(moduleLog, "拨打电话号码 = %s", qPrintable(number));
    PhoneCall::callPhone(number);
}

} // namespace

ZVPublisherInformationViewController::ZVPublisherInformationViewController(const ZVPublisherInfo &library)
    : ViewController(u"News/About/PublisherCardView.qml"_s), m_library(library),
      m_nav(barWithWayBack(library.pTitleStr, this, u"ZVPI_backArrow"_s))
{
    m_nav->setColor(library.ZVPI_CUSTOMCOLOR);
}

void ZVPublisherInformationViewController::initZVPublisherInfo()
{
    setWaitingText(u"加载中..."_s);
    const PublisherLookup lookup{
        .askOwnerType = std::bind_front(&ZVPublisherInformationViewController::ask, this,
                                        u"GetAppOwnerTypeURL"_s, u"appId"_s, m_library.ZVPI_APPID),
        .askPerson = std::bind_front(&ZVPublisherInformationViewController::ask, this,
                                     u"GetOrgInfoNewBySubId"_s, u"SubId"_s, m_library.ZVPI_SUBID),
        .askOrganisation = std::bind_front(&ZVPublisherInformationViewController::ask, this,
                                           u"GetOrgBaseInfoByIdURL"_s, u"orgId"_s),
        .accepts = tellsSomething};
    lookup.start(std::bind_front(&ZVPublisherInformationViewController::lookupEnded, this));
}

void ZVPublisherInformationViewController::ask(const QString &key, const QString &member,
                                               const QString &value, const PublisherLookup::Reply &reply)
{
    ZVPINetEngine::getContentFromURL(ZVPIFileUtil::getURLAddressByKey(key),
                                     JsonText().add(member, value).text(), m_library.ZVPI_AUTHCONTENT, this,
                                     [reply](const LibraryReply &answer) { reply(answer.json()); });
}

void ZVPublisherInformationViewController::lookupEnded(const PublisherLookup::Result &result)
{
    constexpr int readingTime = 1'000;
    if (!result.info) {
        setWaitingText(u"获取发布者信息失败"_s);
        return Clock::after(readingTime, this, [this] { setWaitingText({}); });
    }
    setWaitingText({});
    if (result.lastStep == PublisherLookup::Person)
        drawInfoViews(*result.info, u"user"_s, m_library.ZVPI_SUBID);
    else
        drawInfoViews(*result.info, u"org"_s, result.ownerId);
}

void ZVPublisherInformationViewController::drawInfoViews(const PublisherInfo &info, const QString &type,
                                                         const QString &id)
{
    m_typeString = type;
    m_subString = id;
    m_card = PublisherCard::of(info);
    qCDebug(moduleLog, "kefufloat = %f", m_card->kefufloat);
    Q_EMIT cardChanged();
}

void ZVPublisherInformationViewController::setWaitingText(const QString &text)
{
    m_waitingText = text;
    Q_EMIT waitingTextChanged();
}

void ZVPublisherInformationViewController::clickCall() const { dial(card().callString); }

void ZVPublisherInformationViewController::clickToCall(double y) const { dial(card().serviceNumberAt(y)); }

void ZVPublisherInformationViewController::clickContent()
{
    if (!card().hasDetail || !isOnTop()) return;
    const QString address = ZVPIFileUtil::detailAddress(m_typeString, m_subString);
    qCInfo(moduleLog, "详情页的网址为%s", qPrintable(address));
    navigationController()->push(new ZVPContentIWebViewController(address, m_library.ZVPI_CUSTOMCOLOR));
}

void ZVPublisherInformationViewController::clickurl1() const
{
    const QString address = card().interString;
    if (!WebAddress::isWeb(QUrl(address))) return Toasts::displayHudError(u"无法打开该网址"_s);
    OutsideApps::open(address);
}
