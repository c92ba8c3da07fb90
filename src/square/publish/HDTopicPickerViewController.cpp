/*
 * Shows the topics stored by an earlier visit, then asks the service for the current ones. A
 * usable reply is stored and takes the place of the rows. A pick is only noted in m_selectedItem;
 * the callback gets it when the screen is about to disappear.
 */
#include "HDTopicPickerViewController.h"

#include <algorithm>
#include <kit/device/Keyboard.h>
#include <kit/screens/NavigationController.h>
#include <kit/storage/UserDefaults.h>
#include <kit/text/Values.h>
#include <square/HDSquare.h>
#include <square/data/HDHttpRequest.h>
#include <square/data/HDUserDefault.h>

namespace {

constexpr QLatin1StringView storedTopicsKey{"HDHotTopicsPersistence"};

// True for an empty list as well, so an empty reply counts as usable and clears both the stored
// topics and the rows.
bool holdsObjects(const QJsonArray &list)
{
    return std::all_of(list.begin(), list.end(), [](const QJsonValue &one) { return one.isObject(); });
}

} // namespace

HDTopicPickerViewController::HDTopicPickerViewController()
    : ViewController(u"News/Square/TopicPickerView.qml"_s),
      m_nav(CustomNav::commonCustomNav(u"话题"_s, this, {[this] { goBack(); }}, {}))
{
    setTitle(u"话题"_s);
    m_nav->setColor(HDSquare::sharedHDSquare().getNavColor());
}

void HDTopicPickerViewController::viewDidLoad()
{
    // Before the request, so the reply replaces the stored topics and not the other way round.
    // With nothing stored the list starts empty.
    m_dataSource.setItems(parseTopicJsonArray(readCatchTopicArray()));
    loadRequest();
}

void HDTopicPickerViewController::loadRequest()
{
    const QJsonObject param{{u"TopicPager"_s, 0},
                            {u"AppId"_s, HDUserDefault::appId()},
                            {u"LoginUserId"_s, HDUserDefault::userId()},
                            {u"PageCount"_s, 20}};
    HDHttpRequest::requestWithURL(
        SquareAddress::query(u"GetHotTopic"_s), QJsonObject{{u"param"_s, param}}, this,
        [this](const QJsonValue &reply) {
            // Anything but an array of objects is ignored, and the stored topics stay on display.
            if (!reply.isArray() || !holdsObjects(reply.toArray())) return;
            // The raw reply is stored, not the parsed topics, so parseTopicJsonArray reads both
            // sources alike.
            persistenceTopicJson(reply.toArray());
            m_dataSource.setItems(parseTopicJsonArray(reply.toArray()));
        },
        {}, HDHttpRequest::List);
}

QList<HDHotTopic> HDTopicPickerViewController::parseTopicJsonArray(const QJsonArray &reply)
{
    QList<HDHotTopic> topics;
    for (const QJsonValue &one : reply)
        topics.append({.topic = Values::text(one[u"Topic"]),
                       .topicId = Values::text(one[u"TopicId"]),
                       .count = int(Values::integer(one[u"Count"]))});
    return topics;
}

void HDTopicPickerViewController::persistenceTopicJson(const QJsonArray &reply)
{
    UserDefaults::standard().set(storedTopicsKey, reply.toVariantList());
}

QJsonArray HDTopicPickerViewController::readCatchTopicArray()
{
    return QJsonArray::fromVariantList(UserDefaults::standard().value(storedTopicsKey).toList());
}

void HDTopicPickerViewController::choose(const TopicRow &row)
{
    // Once the screen is no longer on top, a further tap must not change the pick.
    if (!isOnTop()) return;
    // Set before goBack(), because viewWillDisappear reads it.
    m_selectedItem = row;
    goBack();
}

void HDTopicPickerViewController::goBack()
{
    Keyboard::instance().dismiss();
    if (isOnTop()) navigationController()->pop();
}

void HDTopicPickerViewController::viewWillDisappear()
{
    // Taking the pick out empties the member, so a second disappearance does not report it again.
    // Leaving by the back button finds none and calls nothing.
    const auto picked = std::exchange(m_selectedItem, std::nullopt);
    if (picked && m_topicPickerSelected) m_topicPickerSelected(picked->topic);
}
