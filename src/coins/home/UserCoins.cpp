/*
 * Asks the coin services for the summary and for a guest's coins, and keeps the latest replies
 * that have figures. Both questions pass through ask(), which numbers them. A login replaces the
 * receiver before `begun` is emitted, so what is then asked hangs on the new one.
 */
#include "UserCoins.h"

#include "../GMFileUtil.h"
#include "../GoldModule.h"

#include <core/state/PresentUser.h>
#include <core/state/UserControl.h>
#include <kit/text/JsonText.h>
#include <session/LoginAndRegister.h>

UserCoins::UserCoins()
{
    PresentUser::followLogins(this, [this](bool isAnother) {
        if (isAnother) {
            m_summary = m_guestCoins = {};
            GoldModule::keepUserBalance({});
            Q_EMIT userChanged();
        }
        m_receiver = std::make_unique<QObject>();
        Q_EMIT begun();
    });
}

// Without a user there is nothing to ask.
void UserCoins::askForSummary(std::function<void(bool)> done)
{
    session()->whenCredentialIsReady(m_receiver.get(), [=, this](const QString &credential) {
        // Without a credential `done` gets false; with a credential but no user id it gets true,
        // though nothing was asked.
        if (credential.isEmpty() || UserControl::userId().isEmpty()) return done(!credential.isEmpty());
        ask(u"GetSummaryURL"_s, m_summary, [done] { done(true); });
    });
}

void UserCoins::askForGuestCoins(std::function<void()> done)
{
    ask(u"AnonymousUsersURL"_s, m_guestCoins, std::move(done));
}

void UserCoins::ask(const QString &key, Figures &figures, std::function<void()> done)
{
    const QString userId = UserControl::userId();
    const auto take = [=, &figures, asked = ++figures.asked](const LibraryReply &reply) {
        if (userId != UserControl::userId()) return;
        const QJsonValue told = reply.object().value(u"Data");
        // A null Data is stored only while there is no reply yet.
        const bool tellsMore = !told.isUndefined() && (!told.isNull() || figures.reply.isEmpty());
        // If question 2 is answered before question 1, `answered` is 2 and the late answer is
        // dropped, as 1 > 2 fails; done() still runs.
        if (asked > figures.answered && tellsMore) figures = {reply.object(), figures.asked, asked};
        done();
    };
    LibraryCall{GMFileUtil::getURLAddressByKey(key), JsonText::filled(uR"({"ownerId":"%@"})"_s, {userId})}
        .send(m_receiver.get(), take);
}
