/*
 * Runs one search for the writer's place at a time and turns its outcome into the line's text and
 * placemark. A search ends by a find, a failure, the time limit or too many updates, and the last
 * three meet in fail.
 */
#include "InputPlaceLine.h"

#include <core/service/NetEngine.h>
#include <core/widgets/notices/Toasts.h>
#include <kit/dialogs/Alert.h>

namespace {

constexpr int timeLimit = 15'000; // milliseconds
constexpr int mostUpdates = 6;

} // namespace

InputPlaceLine::InputPlaceLine(QObject *parent) : QObject(parent)
{
    connect(&m_limit, &ClockTimer::fired, this, &InputPlaceLine::fail);
}

void InputPlaceLine::toggle()
{
    if (!Location::isAllowed()) {
        Alert::show(u"提示"_s, u"请在【设置】→【隐私】→【定位服务】中打开定位"_s, {u"确定"_s});
    } else if (m_shown) {
        hide();
        // Needed besides hide, which clears the place only while a request is running; here one
        // already found must go too.
        m_placemark.reset();
    } else if (!APIRequest::isReachable()) {
        Toasts::displayHudError(u"网络连接失败啦！请连接网络"_s);
    } else {
        search();
    }
}

void InputPlaceLine::search()
{
    m_request = std::make_unique<Location>();
    connect(m_request.get(), &Location::updated, this, &InputPlaceLine::updated);
    connect(m_request.get(), &Location::found, this, &InputPlaceLine::found);
    connect(m_request.get(), &Location::failed, this, &InputPlaceLine::fail);
    m_updates = 0;
    m_request->start();
    m_limit.start(timeLimit);
    show(true, u"定位中..."_s);
}

void InputPlaceLine::updated()
{
    // The sixth update without a find ends the search, even before the time limit.
    if (++m_updates >= mostUpdates) fail();
}

void InputPlaceLine::found(const Place &place)
{
    m_placemark = place;
    m_limit.stop();
    m_request.release()->deleteLater(); // it is telling us just now
    show(true, place.state + place.subLocality + place.thoroughfare);
}

void InputPlaceLine::fail()
{
    hide();
    Toasts::displayHudError(u"定位失败"_s);
}

void InputPlaceLine::hide()
{
    if (m_request) {
        m_limit.stop();
        m_request->stop();
        // Deleted later because fail may have been called by this very request's signal.
        m_request.release()->deleteLater();
        m_placemark.reset();
    }
    show(false, m_text);
}

void InputPlaceLine::show(bool shown, const QString &text)
{
    m_shown = shown;
    m_text = text;
    Q_EMIT changed();
}
