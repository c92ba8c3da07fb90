/*
 * Takes a reader's complaint about one article, sends it and goes back once it has arrived. Each
 * edit of the field passes through textViewDidChange(), which keeps a copy without line breaks;
 * the length limit only warns there and is enforced when editing ends or the report is sent.
 * textChanged() is emitted where the kept text departs from the field's, so that the field can
 * take it over.
 */
#include "ReportNewsViewController.h"

#include <core/service/NetEngine.h>
#include <core/widgets/notices/Toasts.h>
#include <kit/Clock.h>
#include <kit/device/Keyboard.h>
#include <kit/dialogs/Hud.h>
#include <kit/screens/NavigationController.h>
#include <kit/text/TextCut.h>

namespace {

constexpr int longest = 500;
constexpr int timeToReadTheThanks = 1'000;

} // namespace

ReportNewsViewController::ReportNewsViewController(const News &myNews)
    : ViewController(u"News/Article/ReportNewsView.qml"_s), m_myNews(myNews),
      m_nav(CustomNav::defaultCustomNav(u"举报"_s, this, [this] { leftButtonPress(); },
                                        {[this] { rightBtnClicked(); }, u"发送"_s}))
{
    setTitle(u"举报"_s);
}

// Goes back once, however often it is asked to.
void ReportNewsViewController::leftButtonPress()
{
    // The bar's button and the delayed call after a sent report can both come here; without this
    // check the second would pop one screen too many.
    if (isOnTop()) navigationController()->pop();
}

void ReportNewsViewController::textViewDidChange(const QString &text)
{
    // Dropping the carriage return first makes a pasted "a\r\nb" into "a b" with one space, not
    // two.
    m_text = QString(text).remove(u'\r').replace(u'\n', u' '); // pasted ones
    if (m_text != text) Q_EMIT textChanged();
    // 500 pass; at 501 the notice appears, but the text stays whole until editing ends.
    if (m_text.size() <= longest) return;
    Toasts::displayHudError(u"不能超过500个字"_s);
    Keyboard::instance().dismiss();
}

void ReportNewsViewController::textViewDidEndEditing()
{
    if (m_text.size() <= longest) return;
    m_text = TextCut::left(m_text, longest);
    Q_EMIT textChanged();
}

void ReportNewsViewController::rightBtnClicked()
{
    Keyboard::instance().dismiss();
    // The button can be pressed while the field is still being edited, so the cut is made here
    // too; on a text within the limit it does nothing.
    textViewDidEndEditing();
    NetEngine::sharedInstance()->reportNews(
        m_text.isEmpty() ? u""_s : m_text, // a null text would stay out of the report
        m_myNews.newsId, m_myNews.newsTitle, this,
        [this](const BSAPIResponse &response) { reportNewsCallback(response); });
    Hud::show({.text = u"发送中..."_s, .waiting = true, .canBeLeft = true}, this);
}

void ReportNewsViewController::reportNewsCallback(const BSAPIResponse &response)
{
    Hud::hideAll(this);
    if (!isOnTop()) return; // the reader has gone back
    if (response.retCode != BSAPIResponse::Success) return Toasts::displayHudError(u"发送失败,请重新发送"_s);
    Toasts::displayHudError(u"举报成功"_s);
    Clock::after(timeToReadTheThanks, this, [this] { leftButtonPress(); });
}
