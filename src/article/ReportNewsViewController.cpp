#include "ReportNewsViewController.h"

#include <QJsonObject>
#include <QTextBoundaryFinder>
#include <core/service/NetEngine.h>
#include <core/widgets/Toasts.h>
#include <kit/Clock.h>
#include <kit/Hud.h>
#include <kit/Keyboard.h>
#include <kit/NavigationController.h>
#include <kit/Values.h>

namespace {

constexpr int longest = 500;
constexpr int timeToReadTheThanks = 1'000;

// A character of several units stays whole.
QString shortened(const QString &text)
{
    QTextBoundaryFinder characters(QTextBoundaryFinder::Grapheme, text);
    characters.setPosition(longest + 1);
    return text.left(characters.toPreviousBoundary());
}

} // namespace

ReportNewsViewController::ReportNewsViewController(const News &myNews)
    : ViewController(QStringLiteral("News/Article/ReportNewsView.qml")), m_myNews(myNews),
      m_nav(CustomNav::defaultCustomNav(QStringLiteral("举报"), this, [this] { leftButtonPress(); },
                                        {[this] { rightBtnClicked(); }, QStringLiteral("发送")}))
{
    setTitle(QStringLiteral("举报"));
}

// Goes back once, however often it is asked to.
void ReportNewsViewController::leftButtonPress()
{
    NavigationController *navigation = navigationController();
    if (navigation && navigation->top() == this) navigation->pop();
}

void ReportNewsViewController::textViewDidChange(const QString &text)
{
    m_text = QString(text).remove(u'\r').replace(u'\n', u' '); // pasted ones
    if (m_text != text) Q_EMIT textChanged();
    if (m_text.size() <= longest) return;
    Toasts::displayHudError(QStringLiteral("不能超过500个字"));
    Keyboard::instance().dismiss();
}

void ReportNewsViewController::textViewDidEndEditing()
{
    if (m_text.size() <= longest) return;
    m_text = shortened(m_text);
    Q_EMIT textChanged();
}

void ReportNewsViewController::rightBtnClicked()
{
    Keyboard::instance().dismiss();
    textViewDidEndEditing();
    NetEngine::sharedInstance()->reportNews(
        m_text, m_myNews.newsId, m_myNews.newsTitle, this,
        [this](const BSAPIResponse &response) { reportNewsCallback(response); });
    connect(this, &QObject::destroyed, Toasts::showHUDText(QStringLiteral("发送中...")), &Hud::hide);
}

void ReportNewsViewController::reportNewsCallback(const BSAPIResponse &response)
{
    Toasts::hideHUD();
    const QJsonValue outcome = response.jsonResponse.toObject().value(QStringLiteral("IsSuccess"));
    if (Values::integer(outcome) != 1) return Toasts::displayHudError(QStringLiteral("发送失败,请重新发送"));
    Toasts::displayHudError(QStringLiteral("举报成功"));
    Clock::after(timeToReadTheThanks, this, [this] { leftButtonPress(); });
}
