/*
 * Builds the JSON bodies for the feedback services and sends them. Each request finds its address
 * through a configuration key and goes out through getContentFromURL, and the reply is handed
 * unread to the caller's answer. The three list requests share one service and differ in their
 * body: without a reference feedback it asks for the newest, with one the Type tells in which
 * sense the feedback is meant.
 */
#include "ZVFBNetEngine.h"

#include <kit/Log.h>
#include <kit/device/Device.h>
#include <kit/text/JsonText.h>

namespace {

const auto listService = "GetFeedbackWithReplyInfoURL"_L1;

// Tests for null, not for empty: an empty text that is present goes out as it is.
QString orAbsent(const QString &parameter) { return parameter.isNull() ? u"(null)"_s : parameter; }

QString pageBody(const FeedbackParameters &user, const QString &id, const QString &date, const QString &type)
{
    // The values fill the placeholders in order, so the list must follow the template. The Size of
    // 20 is written out here and in askForNewest and has to agree with pageSize, by which the
    // controller trims the answers.
    return JsonText::filled(
        uR"({"parasDto":{"AppId":"%@","FeedbackId":"%@","UserId":"%@","SubmitDate":"%@","Type":"%@","Size":20}})"_s,
        {user.appID, id, user.userID, date, type});
}

void callService(const QString &key, const QString &body, const FeedbackParameters &user, QObject *context,
                 const ZVFBNetEngine::Answer &answer)
{
    ZVFBNetEngine::getContentFromURL(ZVFBFileUtil::getURLAddressByKey(key), body, user.authContent, context,
                                     answer);
}

} // namespace

QString ZVFBFileUtil::getURLAddressByKey(const QString &key)
{
    const QString address = ServiceLibraries::feedback.getURLAddressByKey(key);
    if (!address.isEmpty()) qCInfo(moduleLog, "意见反馈统一配置的网络环境为:%s", qPrintable(address));
    return address;
}

namespace ZVFBNetEngine {

void getContentFromURL(const QString &address, const QString &param, const QString &authContent,
                       QObject *context, const Answer &answer)
{
    // The text of authContent is not sent from here; it merely decides, by being empty or not,
    // whether the call carries a credential.
    const LibraryCall call{
        .address = address, .body = param, .timeout = 30'000, .withCredential = !authContent.isEmpty()};
    call.send(context, answer);
}

void askForNewest(const FeedbackParameters &user, QObject *context, const Answer &answer)
{
    const QString body = JsonText::filled(uR"({"parasDto":{"AppId":"%@","UserId":"%@","Size":20}})"_s,
                                          {user.appID, user.userID});
    callService(listService, body, user, context, answer);
}

void askForOlder(const FeedbackParameters &user, const FeedbackEntry &first, QObject *context,
                 const Answer &answer)
{
    // submitDate is already in the service's own form and goes back unchanged, unlike the notice's
    // date in askAfterNotice.
    callService(listService, pageBody(user, first.feedbackId, first.submitDate, u"1"_s), user, context,
                answer);
}

void askAfterNotice(const FeedbackParameters &user, const QString &id, const QString &subDate,
                    QObject *context, const Answer &answer)
{
    // The notice writes its date for reading, so it is parsed and rewritten in the service's form.
    // One that cannot be read becomes invalid and is sent as 1970.
    const QString date = FeedbackDates::serviceText(FeedbackDates::read(subDate));
    callService(listService, pageBody(user, id, date, u"3"_s), user, context, answer);
}

void submit(const FeedbackParameters &user, const QString &text, QObject *context, const Answer &answer)
{
    const Device::Values &phone = Device::values();
    // ProcessState goes out as a text and OpinionInfoType as a number. The whole object is then
    // nested under feedbackDto.
    const JsonText feedback = JsonText()
                                  .add("AppId", user.appID)
                                  .add("AppPackageId", orAbsent(user.packageID))
                                  .add("ClientVersion", phone.systemVersion)
                                  .add("Description", text)
                                  .add("UserName", orAbsent(user.userName))
                                  .add("PhoneModel", phone.model)
                                  .add("PhoneOS", phone.systemName)
                                  .add("ProcessState", "0")
                                  .add("UserId", user.userID)
                                  .add("OpinionInfoType", 0);
    callService(u"SubmitAppFeekbackURL"_s, JsonText().add("feedbackDto", feedback).text(), user, context,
                answer);
}

} // namespace ZVFBNetEngine
