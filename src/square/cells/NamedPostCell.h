#pragma once

#include "PostCell.h"

#include <square/text/HDCustomMethod.h>
#include <square/text/SquareText.h>

// A post's cell with its controls by name. Each does what a finger on it does in a PostView, and nothing when
// the post has no such control.
class NamedPostCell : public PostCell
{
public:
    NamedPostCell(PostCells *cells, const PostRow &row);

    HDNoticeMain notice() const { return row().post; }
    // What the link box opens; empty without one.
    QString newsUrl() const;

    // Texts. All cells and their heights share one table of emoticons.
    static HDCustomMethod::EmojiDic emojiDic() { return HDCustomMethod::emojiDic(); }
    static void setEmojiDic(const HDCustomMethod::EmojiDic &table) { HDCustomMethod::setEmojiDic(table); }
    static QString dealString(const QString &text) { return SquareText::dealString(text); }
    static void creatLabelwithText(const QString &text, HDOHAttributedLabel &label,
                                   const SquareText::Names &names = {})
    {
        SquareText::creatLabelwithText(text, label, names);
    }
    static void creatAttributedLabel(const QString &text, HDOHAttributedLabel &label,
                                     const SquareText::Names &names = {})
    {
        SquareText::creatAttributedLabel(text, label, names);
    }
    // The cell follows it, so a label never has to.
    bool shouldFollowLink(const RichLink &link);

    // What it shows.
    PostPiece showUserName() const { return layout().name; }
    QList<PostPiece> showImage() const { return layout().photos; }
    PostBand showNewsNotice() const { return layout().bands.value(0); }
    PostPiece showCommetBtn() const { return layout().bubble; }
    QList<PostPiece> supportClick() const { return layout().praiserNames; }

    // Head and body.
    void clickHeaderAndName() { press(layout().icon); }
    void clickNameTap() { press(showUserName()); }
    void handleTableviewCellLongPressed();
    void popToAllContent() { press(layout().allContent); }
    void clickImage(int photo) { press(showImage().value(photo)); }
    // The link box, or the ground between the photos.
    void clickPhotoViewTap()
    {
        press(layout().bands.isEmpty() ? layout().photoArea : showNewsNotice().piece);
    }

    // The action row. The two buttons need the open pop-up, whose view ends the choice.
    void sourcesButtomClick() { press(layout().source); }
    void delecetNoticeMain() { press(layout().deleteButton); }
    void popView() { togglePopUp(); }
    void animaPopView();
    void clickLeftbtn();
    void clickRightbtn();

    // The reply area.
    void btnSupport(int entry) { press(supportClick().value(entry)); }
    void supportIconClick(int praise) { press(layout().praiserIcons.value(praise)); }
    void commentNameClicked(int comment) { press(layout().comments.value(comment).piece); }
    void moreCommentClick() { press(layout().moreComment); }

protected:
    void press(const PostPiece &piece);
};
