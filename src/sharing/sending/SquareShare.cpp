/*
 * Builds the map that describes a post to the square and sends it as soon as a credential is
 * ready. The map from sharer is completed by entries and then handed to post. The user's id in it
 * does double duty: it is sent, and it shows whether the same user is still there.
 */
#include "SquareShare.h"

#include <core/service/NetEngine.h>
#include <core/state/UserControl.h>
#include <session/LoginAndRegister.h>

namespace SquareShare {

QVariantMap sharer(Source source)
{
    const bool isOfficial = UserControl::hasCerUserLogin();
    const UserMessage profile = UserControl::currentUserMessage().value_or(UserMessage());
    return {{u"source"_s, QString::number(int(source))},
            {u"userIcon"_s, isOfficial ? profile.userHeadUrl : u""_s},
            {u"userName"_s, isOfficial ? profile.userName : u"匿名"_s},
            {u"userId"_s, UserControl::userId()},
            {u"appType"_s, u"1"_s}};
}

QVariantMap entries(QVariantMap sharer, const Item &item)
{
    sharer.insert({{u"title"_s, item.title},
                   {u"content"_s, item.content},
                   {u"photoUrl"_s, item.photoUrl},
                   {u"smPhotoUrl"_s, item.photoUrl},
                   {u"shareUrl"_s, item.shareUrl}});
    return sharer;
}

void post(const QVariantMap &entries)
{
    constexpr int timeout = 10'000;
    NetEngine *engine = NetEngine::sharedInstance();
    // The id is fixed before the wait. If user A shares and user B is logged in when the
    // credential comes, the comparison fails and nothing is sent.
    const QString sharer = entries.value(u"userId"_s, UserControl::userId()).toString();
    const auto send = [=](const QString &credential) {
        if (!credential.isEmpty() && UserControl::userId() == sharer)
            engine->shareToZVSquare(entries, timeout);
    };
    session()->whenCredentialIsReady(engine, send);
}

} // namespace SquareShare
