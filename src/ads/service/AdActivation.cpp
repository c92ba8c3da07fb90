/*
 * Builds the reports that tell the advertising service of a seen or tapped advertisement, along
 * with the reader they speak of. The two factories differ in the activation code and in the
 * author, isComplete() tells whether a report can be sent, and json() writes it out.
 */
#include "AdActivation.h"

#include "ZVADGloble.h"
#include "ZVAdvertisement.h"

#include <kit/text/JsonText.h>

AdReader AdReader::ofSession()
{
    return {ZVADGloble::userId(), ZVADGloble::isAnon(), ZVADGloble::base64CodedHttpAuthenticationHeader()};
}

// Compares with the session as it is now, so a reader taken before a login or a change of user can
// stop being the present one.
bool AdReader::isPresentUser() const { return userID == ZVADGloble::userId(); }

AdActivation AdActivation::impression(const QString &ADId, const QString &ADType, const AdReader &reader)
{
    return {ADId, u"0"_s, ZVAdvertisement::sharedZVAdvertisement()->appId(), u"null"_s, ADType, reader};
}

AdActivation AdActivation::click(const QString &ADId, const QString &ADType, const AdReader &reader,
                                 const QString &authorId)
{
    return {ADId, u"1"_s, ZVAdvertisement::sharedZVAdvertisement()->appId(), authorId, ADType, reader};
}

bool AdActivation::isComplete() const
{
    // Only a null text counts as absent: QString() fails the check, while an empty but non-null
    // text passes. The credential is not looked at.
    return std::ranges::none_of(
        QStringList{ADId, activateType, appId, authorId, reader.isAnon, ADType, reader.userID},
        &QString::isNull);
}

JsonText AdActivation::json() const
{
    JsonText text;
    text.add(u"ADId"_s, ADId).addBare(u"ActivateType"_s, activateType).add(u"AppId"_s, appId);
    // The author normally goes in bare, so "null" becomes a JSON null and a number stays a number;
    // "true" and "false" are written as text, or they would turn into booleans.
    const bool looksLikeFlag = authorId == u"true" || authorId == u"false";
    looksLikeFlag ? text.add(u"AuthorId"_s, authorId) : text.addBare(u"AuthorId"_s, authorId);
    return text.addBare(u"IsAnon"_s, reader.isAnon)
        .addBare(u"ProductType"_s, ADType)
        .add(u"UserId"_s, reader.userID)
        .add(u"IsRealTimePay"_s, false)
        .add(u"DeviceId"_s, ZVADGloble::getDeviceUniqueID());
}
