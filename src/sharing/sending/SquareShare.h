#pragma once

#include <QVariantMap>

// What is shared is also posted to the square. The entries are those of NetEngine::shareToZVSquare.
namespace SquareShare {

// Where in the app a post comes from.
enum class Source { CompactInvitation = 2, News = 3, Invitation = 5 };

struct Item
{
    QString title;
    QString content;
    QString photoUrl;
    QString shareUrl;
};

// The entries that say who shares: the present user, without an official login as "匿名".
QVariantMap sharer(Source source);
QVariantMap entries(QVariantMap sharer, const Item &item);
// Nothing goes out without a session, nor once who shares has left, and nobody is told what became of it.
void post(const QVariantMap &entries);

} // namespace SquareShare
