/*
 * Keeps what the article's settings panel shows and hands the reader's taps on as signals. Size,
 * favourite and author share the one signal changed(), so the view reads them all again after
 * each. The author is filled in later by a request, and until then a tap on it has no effect.
 */
#include "SettingView.h"

#include <core/doors/AccountDoors.h>
#include <core/service/NetEngine.h>
#include <core/state/UserControl.h>

SettingView::SettingView(int textSize, bool collected)
    : ViewController(u"News/Article/SettingPanel.qml"_s), m_textSize(textSize), m_collected(collected)
{
    setFrame({0, 0, 320, 159});
}

void SettingView::setCollected(bool collected)
{
    // The old value is compared with the new one, so setting the same state twice emits nothing.
    if (std::exchange(m_collected, collected) != collected) Q_EMIT changed();
}

void SettingView::newsGetAuthors(const QString &newsId)
{
    NetEngine::sharedInstance()->newsGetAuthors(newsId, this, [this](const BSAPIResponse &response) {
        if (const auto author = Author::ofReply(response.jsonResponse)) showAutorInfoBtn(*author);
    });
}

void SettingView::showAutorInfoBtn(const Author &author)
{
    m_author = author;
    Q_EMIT changed();
}

void SettingView::segmentChanged(int index)
{
    // In the order of TextSize::Index. TextSize::choose() looks for exactly these numbers, so a
    // size changed here has to change in its table too.
    constexpr double pointSizes[] = {9, 13, 17};
    if (index < 0 || index > 2) return;
    m_textSize = index;
    Q_EMIT changed();
    Q_EMIT changeFontSize(pointSizes[index]);
}

void SettingView::collectionNewsNew()
{
    // The favourite mark is not touched here; it follows through setCollected(). A reader who has
    // to log in first gets the login, and the panel asks to be removed.
    if (!UserControl::needsLogin()) return Q_EMIT clickedCollectionBtn();
    AccountDoors::open().login(nullptr);
    Q_EMIT textViewRemoveSettingView();
}

void SettingView::checkAuthorClick()
{
    if (m_author) Q_EMIT clickedCheckAuthor(*m_author);
}
