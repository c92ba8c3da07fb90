#pragma once

#include "FeedbackEntry.h"

#include <core/widgets/Pictures.h>
#include <session/ServiceLibrary.h>

// Whose conversation it is. A null text is a value that is absent.
struct FeedbackParameters
{
    QString appID, userID, userName, packageID;
    QString authContent; // the session's credential; it may have been renewed since
};

// The addresses of the feedback services, and the library's pictures.
namespace ZVFBFileUtil {

inline QVariantMap getConfigInfo() { return ServiceLibraries::feedback.getConfigInfo(); }
// Empty when the configuration has none.
QString getURLAddressByKey(const QString &key);
// They are among the app's own, which are drawn and so have no file type to choose.
inline QByteArray getImageByName(const QString &name) { return Pictures::png(name); }

} // namespace ZVFBFileUtil

// The calls of the feedback services. Only a reply with status 200 arrives.
namespace ZVFBNetEngine {

using Answer = std::function<void(const LibraryReply &)>;

inline constexpr qsizetype pageSize = 20;

// With the session's credential, unless the given one is empty.
void getContentFromURL(const QString &address, const QString &param, const QString &authContent,
                       QObject *context, const Answer &answer);

// These three are answered with a list of feedbacks, the oldest first.
void askForNewest(const FeedbackParameters &user, QObject *context, const Answer &answer);
void askForOlder(const FeedbackParameters &user, const FeedbackEntry &first, QObject *context,
                 const Answer &answer);
void askAfterNotice(const FeedbackParameters &user, const QString &id, const QString &subDate,
                    QObject *context, const Answer &answer);

void submit(const FeedbackParameters &user, const QString &text, QObject *context, const Answer &answer);

} // namespace ZVFBNetEngine
