/*
 * Lets a user be certified through web pages and tells other code who is. The start page shows a
 * form, and the done page stores the mark under the user's id. isCertified reads this mark and,
 * failing that, a list of accounts in the content files. Both the pages and the
 * IsPersonalCertified service ask it.
 */
#include "platform/accounts/Accounts.h"
#include "platform/certification/Certification.h"
#include "platform/coins/CoinReply.h"
#include "platform/server/Theme.h"

namespace platform {

namespace {

const char certifiedTable[] = "certified";
// What the service answers.
constexpr int notCertified = 0, certified = 4;

QString notesLink() { return "<small><a id=\"notes\" href=\"Wap_Notes.htm\">认证须知</a></small>"; }

// The address names the user by the Base64 form of the id, and the form hands it on.
QString personOfPage(const Call &call)
{
    // For example, "dTE=" becomes "u1". An id that isOfficial does not accept becomes an empty
    // text, which callers take for nobody.
    const QString userId = QString::fromUtf8(QByteArray::fromBase64(call.text("userId").toLatin1()));
    return call.the<Accounts>().isOfficial(userId) ? userId : QString();
}

Reply startPage(const Call &call)
{
    const QString person = personOfPage(call);
    if (isCertified(call.world, person))
        return plainPage("实名认证", "<p>您已通过实名认证。</p>" + notesLink());
    QString form = pageTemplate("certification/form");
    // The id goes into the form still in its Base64 form, as personOfPage will decode it again on
    // the next page.
    return plainPage("实名认证", form.replace("{user}", call.text("userId").toHtmlEscaped()) + notesLink());
}

Reply notesPage(const Call &)
{
    return plainPage("认证须知", "<p>请填写本人的姓名和证件号码。每个证件只能认证一个账号。</p>");
}

Reply donePage(const Call &call)
{
    const QString person = personOfPage(call);
    if (person.isEmpty()) return plainPage("实名认证", "<p>没有这个账号，请登录后再认证。</p>");
    // Nothing is stored for an empty person, who was turned away above. Submitting twice just
    // writes the same mark again.
    call.world.store.put(certifiedTable, person, true);
    return plainPage("实名认证", "<p>资料已提交，您已通过实名认证。</p>");
}

// A bare number.
Reply personalState(const Call &call)
{
    return Reply::plain(QByteArray::number(isCertified(call.world, call.userId) ? certified : notCertified));
}

const Registration certificationPages("certification", [](Theme &theme) {
    theme.onOpen("Wap_Start.htm", startPage);
    theme.onOpen("Wap_Notes.htm", notesPage);
    theme.onOpen("Wap_Done.htm", donePage);
    theme.on("IsPersonalCertified", forOwnCoins("UserId", personalState));
});

} // namespace

bool isCertified(const World &world, const QString &userId)
{
    if (world.store.value(certifiedTable, userId).toBool()) return true;
    const QJsonArray ready = contentFile("certification/ready").toArray();
    // The list names accounts, not user ids, so each is looked up first. The test for an empty id
    // keeps nobody from matching an account whose lookup gives an empty id.
    return std::ranges::any_of(ready, [&](const QJsonValue account) {
        return !userId.isEmpty() && world.the<Accounts>().userOf(account.toString()) == userId;
    });
}

} // namespace platform
