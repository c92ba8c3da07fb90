/*
 * Fills in how each kind of screen departs from the defaults of PostManner; a field not named here
 * keeps its default.
 */
#include "PostManner.h"

namespace {

// Made at program start, so feed() and userPage() must not be called from another file's static
// initialiser, when this may still be empty.
const QString poorNetwork = u"您的网络不太好哦！"_s;

} // namespace

PostManner PostManner::feed()
{
    return {.deleted = u"已删除"_s,
            .commentUnanswered = poorNetwork,
            .linksOpenInBrowser = false,
            .skipsOwnComments = true};
}

PostManner PostManner::detailPage()
{
    return {.praiseAuthorKey = u"cometUserId"_s,
            .refusalEnablesPraiseButton = false,
            .announcesPraise = true,
            .deletionRefused = u"删除分享操作失败 - "_s};
}

PostManner PostManner::userPage(const QString &userId)
{
    return {.asksLoginAtSending = true,
            .tellsWhoActs = false,
            .praiseOffline = u"您的网络出错，请您再试试"_s,
            .disablesPraiseButton = false,
            .blankComment = u"对不起，您的内容不能为空"_s,
            .deleted = u"您已经删除成功"_s,
            .commentUnanswered = poorNetwork,
            .deletionUnanswered = poorNetwork,
            .failure = poorNetwork,
            .shownUserId = userId};
}
