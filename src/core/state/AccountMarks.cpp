#include "AccountMarks.h"
#include "DefaultsKeys.h"

#include <kit/storage/UserDefaults.h>

namespace {

const QStringList &ownKeys()
{
    static const QStringList keys{DefaultsKeys::userId,
                                  DefaultsKeys::credential,
                                  "ApplicationContext",
                                  "chatUserId",
                                  "chatAdUserId",
                                  "userName",
                                  "iconPath",
                                  "deviceId",
                                  DefaultsKeys::fontSize,
                                  DefaultsKeys::themeType,
                                  DefaultsKeys::lastUpdateTime,
                                  DefaultsKeys::minCreatedTime,
                                  DefaultsKeys::maxCreatedTime,
                                  DefaultsKeys::myCommentCount,
                                  DefaultsKeys::myCollectionCount,
                                  DefaultsKeys::loginFromAdvertisement,
                                  "alipayDef",
                                  "Anonymous",
                                  "CommentTime",
                                  "whichType",
                                  "ISBTB",
                                  "RedBounsArray",
                                  "weiduxiaoxi",
                                  "weiAdListMessage",
                                  "nrtIsStoreMsg",
                                  "userHeaderUrl",
                                  "changenewName",
                                  "HeadImageURL",
                                  "APP_INSTANCE_ID",
                                  "ALERT_VERSTION",
                                  "isAlertViewOpen",
                                  "passwordQuestionSet",
                                  "ALERT_VERSION_DATE",
                                  "NoReceiveCusMsg",
                                  "NoReceiveAdMsg",
                                  "serviceScenes",
                                  "identifierForVendor"};
    return keys;
}

const QStringList &ownBeginnings()
{
    static const QStringList beginnings{"ZV",  "Zenvor", "Key",         "partModifiedTime_",
                                        "NRT", "HD",     "SM",          "WebKit",
                                        "EGO", "nobCus", "thirdlogin:", "KeptComment"};
    return beginnings;
}

} // namespace

namespace AccountMarks {

bool canMark(const QString &name)
{
    const auto begins = [&](const QString &text) { return name.startsWith(text); };
    return !name.isEmpty() && !ownKeys().contains(name) &&
           std::none_of(ownBeginnings().begin(), ownBeginnings().end(), begins);
}

QVariant mark(const QString &name)
{
    return canMark(name) ? UserDefaults::standard().value(name) : QVariant();
}

void setMark(const QString &name, const QVariant &value)
{
    if (!canMark(name)) return;
    UserDefaults::standard().set(name, value);
    UserDefaults::standard().synchronize();
}

} // namespace AccountMarks
