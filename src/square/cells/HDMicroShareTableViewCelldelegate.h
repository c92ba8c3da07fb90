#pragma once

#include "PraiseButton.h"

#include <square/data/records/HDNoticeMain.h>

// What the reader does with a post, as the cells of every list report it. They act on nothing themselves.
// A call carries the post as it was shown: keep its id, never its row. What a list does not answer does
// nothing.
class HDMicroShareTableViewCelldelegate
{
public:
    virtual ~HDMicroShareTableViewCelldelegate() = default;

    // Comes right before copyViewIsShow, popDetail and moreComment.
    virtual void getCellRow(const HDNoticeMain &) {}
    // Praise or comment without a login. A timeline's cells leave that question to their page.
    virtual void isLoginWithController() {}
    // The reader has confirmed it.
    virtual void deleteTableViewCellWithRow(const HDNoticeMain &) {}
    // The author's icon or name.
    virtual void pushToParticularsViewController(const HDNoticeMain &) {}
    virtual void pushToSeePhotoViewController(int /*photo*/, const HDNoticeMain &) {}
    // A web link of a text, or the link box. The box's address is a stranger's word and may be anything,
    // even its title.
    virtual void pushToNewsViewController(const QString & /*address*/, const HDNoticeMain &) {}
    // A comment's line, except on the detail page.
    virtual void pushtoUserFromComment(const HDNoticeComment &) {}
    // The pop-up's "评论".
    virtual void popKeyBoard(const HDNoticeMain &) {}
    // The bubble has opened or closed its pop-up. PostCells sees to it that only one is open.
    virtual void popViewIsShow(const HDNoticeMain &, bool /*open*/) {}
    // A long press on the post's text.
    virtual void copyViewIsShow(const HDNoticeMain &) {}
    // The post's own page is wanted: by "全文", in a timeline also by the text, a photo and the link box.
    virtual void popDetail(const HDNoticeMain &) {}
    virtual void makeCall(const QString & /*number*/) {}
    virtual void appSourcesClick(const HDNoticeMain &) {}
    // "查看更多评论", or the count behind the praisers' names.
    virtual void moreComment(const HDNoticeMain &) {}
    // A praiser's icon, on the detail page.
    virtual void supportIconClick(const HDNoticePraise &) {}
    // A praiser's name.
    virtual void pushtoUserShare(const HDNoticePraise &) {}
    // The pop-up's "赞" (issupport "0", a new id) or "取消" (issupport "1", the id of the reader's praise).
    virtual void userPraise(const HDNoticePraise &, const HDNoticeMain &, const PraiseButton &) {}

    // No cell sends these.
    virtual void reloadTableViewFromCell(const HDNoticeMain &) {}
    virtual void delecetdreplay(int /*comment*/, const HDNoticeMain &, bool /*flag*/) {}
    virtual void pushtoUserShareWithUserInfo(const QString & /*userId*/, const HDOrgUserInfoShortDTO &) {}
};

// A timeline's cells report like all others.
using ParticularTableViewCelldelegate = HDMicroShareTableViewCelldelegate;

// Hears of a tap on a band of a hot row.
class HDAdvHotTableViewCellDelegate
{
public:
    virtual ~HDAdvHotTableViewCellDelegate() = default;

    virtual void HDAdvHotTableViewCellDelegateAction(const HDCHotData &hotData) = 0;
};
