// How the reader answers a comment or a reply on the personal page.
#include "MyCommentViewController.h"

#include <kit/device/Device.h>
#include <kit/text/Values.h>

namespace {

constexpr QRectF answerField{67, 10, 209, 30};
constexpr double emoticonsLeft = 20;

} // namespace

// The entry is what MyCommentEntry::respond() posted. The mark tells a comment from a reply: a
// comment passes its own id as the thread's, a reply its grandpaId.
void MyCommentViewController::handleRespondToDataForComment(const QJsonObject &entry)
{
    const Comment answered(entry);
    const bool isMain =
        Values::text(entry[MyCommentEntry::mainCommentKey]) == MyCommentEntry::mainCommentMark();
    if (!m_inputBox) makeInputBox();
    m_composer->turnTo(
        CommentTarget::reply(answered.newsId, answered, isMain ? answered.commentId : answered.grandpaId));
    showInputBoxView(true);
}

// Bar and composer are made together and dropped together, so the other methods test m_inputBox
// alone before using either.
void MyCommentViewController::makeInputBox()
{
    const QSizeF screen = Device::values().screen;
    constexpr double height = InputBoxView::restingHeight;
    m_inputBox =
        std::make_unique<InputBoxView>(QRectF(0, screen.height() - height, screen.width(), height), this);
    m_inputBox->setInputTextDelegate(this);
    m_inputBox->setLocationBtnHidden(true);
    resetCustomKeyBoardStyle();
    m_composer = std::make_unique<CommentComposer>(QString());
    m_composer->setBar(m_inputBox.get());
    addChild(m_inputBox.get());
}

// Callers may hide the box at any time; until a first answer was begun there is none, and nothing
// happens.
void MyCommentViewController::showInputBoxView(bool shown)
{
    if (!m_inputBox) return;
    m_inputBox->setHidden(!shown);
    shown ? m_composer->open() : m_inputBox->resignFirstResponder();
}

void MyCommentViewController::resetCustomKeyBoardStyle()
{
    InputBoxView &bar = *m_inputBox;
    for (InputBarPart *part : {bar.shareBtn(), bar.moreBtn(), bar.locationBtn()}) part->setHidden(true);
    for (InputBarPart *part : {bar.sendBtn(), bar.expressionBtn()}) part->setHidden(false);
    bar.setIsTextViewReplyClick(true);
    // The field spans 67 to 276 across, which leaves the emoticon button its place from 20 on.
    bar.inputTextBg()->setFrame(answerField);
    QRectF emoticons = bar.expressionBtn()->frame();
    emoticons.moveLeft(emoticonsLeft);
    bar.expressionBtn()->setFrame(emoticons);
}

void MyCommentViewController::sendMessageWithString(const QString &text)
{
    const CommentSender::Words words{.replySending = {}, .replyFailed = u"回复评论失败"_s};
    // The article's id is captured now, since the composer may have turned to another comment by
    // the time the answer arrives. It serves when the answer names no article.
    m_composer->send(text, words, [this, newsId = m_composer->target().newsId](const auto &sent) {
        m_comments->showAnswered(sent && !sent->newsId.isEmpty() ? sent->newsId : newsId);
    });
    showInputBoxView(false);
}

// What the user who has left was writing is kept for that one alone.
void MyCommentViewController::dropInputBox()
{
    if (!m_inputBox) return;
    // The delegate goes first, so that nothing set off by the commit reaches this page. The
    // composer then goes before the bar, to which it was given a plain pointer.
    m_inputBox->setInputTextDelegate(nullptr);
    m_inputBox->commitComposition();
    m_composer.reset();
    m_inputBox.reset();
}
