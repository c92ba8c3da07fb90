/*
 * Asks for advertisements and reports those seen or tapped. Requests are JSON texts posted through
 * ZVADVNetEngine, and replies reach the callers as optionals. Both forms of activateZVAD() meet in
 * send(); report() adds the showing of coins. The browse entries first wait for the session's
 * credential and only then build their activation.
 */
#include "ZVADGloble.h"
#include "ZVADVFileUtil.h"
#include "ZVADVNetEngine.h"
#include "ZVAdvertisement.h"

#include <core/records/Records.h>
#include <kit/text/JsonText.h>
#include <kit/text/Values.h>
#include <session/LoginAndRegister.h>

namespace {

qint64 goldIn(const std::optional<QJsonObject> &receipt)
{
    // No receipt counts as 0, and so does a negative number: -5 gives 0.
    return receipt ? qMax(0, Values::int32(receipt->value(u"GoldNum"))) : 0;
}

// The last of them count, as many as were asked for. What has no id could not be reported.
QList<AdNews> offersIn(const QJsonValue &reply, int count)
{
    QList<AdNews> offers = recordList<AdNews>(reply);
    offers.removeIf([](const AdNews &offer) { return offer.ADId.isEmpty(); });
    // With five offers, one of them without an id, and a count of 3, four remain and the last
    // three are returned. If only two remained, qMin would keep last() within the list.
    return offers.last(qMin<qsizetype>(count, offers.size()));
}

} // namespace

void ZVAdvertisement::getZVAD(const AdQuery &query, QObject *context, Offers answer)
{
    // Only a null appId stands for this app; an empty one that is not null is sent as it is.
    const JsonText dto = JsonText()
                             .add(u"AppId"_s, query.appId.isNull() ? m_appId : query.appId)
                             .add(u"UserId"_s, query.userID)
                             .addBare(u"ProductType"_s, query.ADType)
                             .addBare(u"IsAnon"_s, query.isAnon)
                             .add(u"ADNum"_s, query.ADNum);
    // The count is copied, as the query may be gone when the reply comes. An undefined value means
    // no answer; anything else gives a list, which may be empty.
    const auto read = [answer = std::move(answer), count = query.ADNum](const LibraryReply &reply) {
        const QJsonValue offers = reply.json();
        answer(offers.isUndefined() ? std::nullopt : std::optional(offersIn(offers, count)));
    };
    ZVADVNetEngine::getContentFromURL(ZVADVFileUtil::getURLAddressByKey(u"GetBiddingADURL"_s),
                                      JsonText().add(u"dto"_s, dto).text(), {}, context, read);
}

void ZVAdvertisement::send(const QList<AdActivation> &items, const QString &authContent, QObject *context,
                           Receipt answer)
{
    // The list must not be empty. The first item's reader speaks for all of them, with the given
    // authContent in place of its own.
    AdReader reader = items.first().reader;
    reader.authContent = authContent;
    QList<JsonText> dtos;
    for (const AdActivation &item : items) dtos.append(item.json());
    const auto read = [answer = std::move(answer)](const LibraryReply &reply) {
        const QJsonValue receipt = reply.json();
        answer(receipt.isObject() ? std::optional(receipt.toObject()) : std::nullopt);
    };
    ZVADVNetEngine::getContentFromURL(ZVADVFileUtil::getURLAddressByKey(u"ActivateADURL"_s),
                                      JsonText().add(u"dtos"_s, dtos).text(), reader, context, read);
}

void ZVAdvertisement::activateZVAD(const AdActivation &activation, QObject *context, Receipt answer)
{
    send({activation}, activation.reader.authContent, context, std::move(answer));
}

void ZVAdvertisement::activateZVAD(const QList<AdActivation> &items, const QString &authContent,
                                   QObject *context, Receipt answer)
{
    if (!items.isEmpty() && std::ranges::all_of(items, &AdActivation::isComplete))
        return send(items, authContent, context, std::move(answer));
    // Queued, so that the answer comes after this call has returned, as it does for a request, and
    // is dropped if the context is destroyed first.
    QMetaObject::invokeMethod(
        context, [answer = std::move(answer)] { answer({}); }, Qt::QueuedConnection);
}

void ZVAdvertisement::report(const AdActivation &activation)
{
    // The context is this shared object and not a screen, so the receipt still arrives after the
    // caller has closed.
    activateZVAD(activation, this,
                 [](const auto &receipt) { ZVADGloble::earnMoneyWithCount(goldIn(receipt)); });
}

void ZVAdvertisement::browseADWithADId(const QString &ADId, const QString &ADType)
{
    session()->whenCredentialIsReady(this, [=, this](const QString &) {
        // The reader is read here, not before the wait, so it is the one present once the
        // credential is ready.
        report(AdActivation::impression(ADId, ADType, AdReader::ofSession()));
    });
}

void ZVAdvertisement::browseContentADClickWithADId(const QString &ADId, QObject *context,
                                                   std::function<void(qint64)> earned)
{
    // The caller's context guards both the wait and the request. While it lives, a failed request
    // still calls earned, with 0.
    session()->whenCredentialIsReady(context, [=, this](const QString &) {
        activateZVAD(AdActivation::impression(ADId, AdType::content, AdReader::ofSession()), context,
                     [earned](const auto &receipt) { earned(goldIn(receipt)); });
    });
}
