#pragma once

#include <QString>

// How a screen acts on its posts: all in which the feed, the detail page and a user's page differ.
struct PostManner
{
    static PostManner feed();
    static PostManner detailPage();
    static PostManner userPage(const QString &userId);

    // The login is asked for when a praise or comment is about to be sent, and not by the cells.
    bool asksLoginAtSending = false;
    // A praise goes out with the reader's name and icon, and a comment with the icon; else these are empty.
    bool tellsWhoActs = true;

    QString praiseAuthorKey = u"CometUserId"_s;
    QString praiseOffline = {}; // with a text, the network is tested first
    bool disablesPraiseButton = true;
    bool refusalEnablesPraiseButton = true;
    bool announcesPraise = false; // by "HDRefreshPraiseStateNotification"

    QString blankComment = u"内容不能为空"_s;
    QString deleted = {};
    QString deletionRefused = {};    // stands before the service's words
    QString commentUnanswered = {};  // when it did not get through
    QString deletionUnanswered = {}; // the same
    QString failure = u"网络错误"_s; // for a refusal without a word

    // Links open in the square's browser, and only those of the sources 6 and 8 in the advertising library's
    // page. Else all open there, with their title, and those of source 8 with the reader's identity.
    bool linksOpenInBrowser = true;
    // The reader's own comments lead to no page.
    bool skipsOwnComments = false;
    // Whose page this is: that user's praises and comments lead to no other.
    QString shownUserId = {};
};
