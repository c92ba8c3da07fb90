#include "UserCoins.h"

#include "../GMFileUtil.h"
#include "../GoldModule.h"

#include <core/state/Notifications.h>
#include <core/state/PresentUser.h>
#include <core/state/UserControl.h>
#include <kit/text/JsonText.h>
#include <session/LoginAndRegister.h>

UserCoins::UserCoins() : m_userId(UserControl::userId())
{
    // The same account has logged in once more, and what failed before may succeed now. This is looked at
    // before the next observer takes over the id of another user, who needs no second beginning.
    NotificationCenter::instance().observe(Notifications::loginIn, this, [this](const Notification &login) {
        const bool isOfficial = login.userInfo.value(u"AccountType"_s) == u"0"_s;
        if (isOfficial && m_userId == UserControl::userId()) begin();
    });
    PresentUser::follow(this, [this] {
        m_userId = UserControl::userId();
        m_summary = m_guestCoins = {};
        GoldModule::keepUserBalance({});
        Q_EMIT userChanged();
        begin();
    });
}

void UserCoins::begin()
{
    m_receiver = std::make_unique<QObject>();
    Q_EMIT begun();
}

// Without a user there is nothing to ask.
void UserCoins::askForSummary(std::function<void(bool)> done)
{
    session()->whenCredentialIsReady(m_receiver.get(), [=, this](const QString &credential) {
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
        const bool tellsMore = !told.isUndefined() && (!told.isNull() || figures.reply.isEmpty());
        if (asked > figures.answered && tellsMore) figures = {reply.object(), figures.asked, asked};
        done();
    };
    LibraryCall{GMFileUtil::getURLAddressByKey(key), JsonText::filled(uR"({"ownerId":"%@"})"_s, {userId})}
        .send(m_receiver.get(), take);
}
