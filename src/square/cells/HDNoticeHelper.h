#pragma once

#include <square/data/records/HDNoticeMain.h>
#include <square/text/HDCustomMethod.h>
#include <square/text/SquareText.h>

// The heights of a post's row in the feed and on the detail page, by their rules. A PostView takes its height
// from the same layout, and grows beyond it only where its reply area would not fit.
class HDNoticeHelper
{
public:
    static HDNoticeHelper *shareInstance();

    double getheight(const HDNoticeMain &post) const;
    double getLinkHeight(const HDNoticeMain &post) const;
    double getSquareDetailCellheight(const HDNoticeMain &post) const;
    double getLinkDetailHeight(const HDNoticeMain &post) const;

    // Texts are cut and measured by the builder that the cells draw with.
    QString dealString(const QString &text) const { return SquareText::dealString(text); }
    void creatAttributedLabel(const QString &text, HDOHAttributedLabel &label) const
    {
        SquareText::creatAttributedLabel(text, label);
    }
    HDCustomMethod::EmojiDic emojiDic() const { return HDCustomMethod::emojiDic(); }
    void setEmojiDic(const HDCustomMethod::EmojiDic &table) { HDCustomMethod::setEmojiDic(table); }
};
