/*
 * Finds out who published the app and shows it on a plain screen. lookUp gives PublisherLookup
 * three requests and a test for their replies; the lookup decides which to use and reports one
 * result. That result sets m_publisherInfo and m_failed together, and publisherInfoChanged tells
 * the view.
 */
#include "PublisherInformationViewController.h"

#include <core/service/NetEngine.h>
#include <core/widgets/bar/WayBack.h>
#include <core/widgets/notices/Toasts.h>

namespace {

NetEngine::Callback withJson(const PublisherLookup::Reply &reply)
{
    return [reply](const BSAPIResponse &response) { reply(response.jsonResponse); };
}

// An owner whose type cannot be had counts as a person.
bool namesItsPublisher(PublisherLookup::Step step, const QJsonValue &reply)
{
    // An owner type passes whatever the reply holds. The other steps need their identifying key,
    // SubId for a person and OrgId for an organisation; its value is not looked at.
    return step == PublisherLookup::OwnerType ||
           reply.toObject().contains(step == PublisherLookup::Person ? u"SubId"_s : u"OrgId"_s);
}

} // namespace

PublisherInformationViewController::PublisherInformationViewController()
    : ViewController(u"News/About/PlainPublisherView.qml"_s), m_nav(barWithWayBack(u"发布者信息"_s, this))
{
}

void PublisherInformationViewController::lookUp()
{
    // Clears just the failure; an info from an earlier lookup stays until the new result replaces
    // it.
    m_failed = false;
    Q_EMIT publisherInfoChanged();
    using Reply = PublisherLookup::Reply;
    NetEngine *engine = NetEngine::sharedInstance();
    const auto ownerType = [=, this](const Reply &reply) { engine->getAppOwnerType(this, withJson(reply)); };
    const auto person = [=, this](const Reply &reply) {
        engine->orgGetInfoBySubId(NetEngine::subId(), this, withJson(reply));
    };
    const auto organisation = [=, this](const QString &ownerId, const Reply &reply) {
        // The owner's id comes from the lookup, whereas a person is asked for by the session's own
        // subId().
        engine->orgGetInfoByOwnId(ownerId, this, withJson(reply));
    };
    PublisherLookup{ownerType, person, organisation, namesItsPublisher}.start(
        [this](const PublisherLookup::Result &result) { createViewsWithContent(result); });
}

void PublisherInformationViewController::createViewsWithContent(const PublisherLookup::Result &result)
{
    m_publisherInfo = result.info;
    // A result without info is the failure, and it also clears an earlier info.
    m_failed = !result.info;
    Q_EMIT publisherInfoChanged();
    if (m_failed) Toasts::displayHudError(u"获取发布者信息失败"_s);
}

QString PublisherInformationViewController::logoAddress() const
{
    // A failed lookup leaves no info to read, so isDrawn() has to be asked before m_publisherInfo
    // is dereferenced.
    return isDrawn() ? PublisherLookup::logoAddress(m_publisherInfo->LogoUrl, {}) : QString();
}
