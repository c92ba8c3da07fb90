/*
 * Loads and saves the current user, that user's profile and the app's settings. User and
 * UserMessage are treated as tables of a single row: saving gives replaceRow an unconditional
 * delete with the insert, and loading takes the first row. The settings work differently, as their
 * row is only updated and must already exist.
 */
#include "DatabaseOperation.h"

#include <core/state/SystemConfiguration.h>

namespace DatabaseOperation {

std::optional<User> currentUser()
{
    DatabaseRows row = db().query("select * from User");
    // No row means that no user is stored, which the caller can tell from a user with empty
    // fields.
    if (!row.next()) return {};
    User user;
    user.account = row.text("account");
    user.userName = row.text("userName");
    user.headIcon = row.text("headIcon");
    user.uQQ = row.text("uQQ");
    user.uTag = row.text("uTag");
    user.gender = row.text("gender");
    user.sexVisibility = row.flag("sexVisibility");
    user.tel = row.text("tel");
    user.telVisibility = row.flag("telVisibility");
    user.email = row.text("email");
    user.emailVisibility = row.flag("emailVisibility");
    user.birthday = row.text("birthday");
    user.birthdayVisibility = row.flag("birthdayVisibility");
    return user;
}

bool updateCurrentUser(const User &user)
{
    return db().replaceRow(
        "delete from User", {},
        "INSERT INTO User (account,userName,headIcon,uQQ,uTag,gender,sexVisibility,tel,telVisibility,"
        "email,emailVisibility,birthday,birthdayVisibility) VALUES (?,?,?,?,?,?,?,?,?,?,?,?,?)",
        {user.account, user.userName, user.headIcon, user.uQQ, user.uTag, user.gender,
         int(user.sexVisibility), user.tel, int(user.telVisibility), user.email, int(user.emailVisibility),
         user.birthday, int(user.birthdayVisibility)});
}

std::optional<UserMessage> currentUserMessage()
{
    DatabaseRows row = db().query("select * from UserMessage");
    if (!row.next()) return {};
    UserMessage profile;
    profile.missHome = row.text("missHome");
    profile.homeTown = row.text("homeTown");
    profile.persionalized = row.text("persionalized");
    profile.userName = row.text("userName");
    profile.error = row.text("error");
    // The columns userid and userHeadurl are spelled differently from their fields; the INSERT
    // below uses the same column names.
    profile.userId = row.text("userid");
    profile.liveCity = row.text("liveCity");
    profile.userHeadUrl = row.text("userHeadurl");
    profile.phoneNumber = row.text("phoneNumber");
    profile.hometownCode = row.text("hometownCode");
    profile.sexNum = row.integer("sexNum");
    return profile;
}

bool updateCurrentUserMessage(const UserMessage &profile)
{
    return db().replaceRow(
        "delete from UserMessage", {},
        "INSERT INTO UserMessage (missHome,homeTown,persionalized,userName,error,userid,liveCity,"
        "userHeadurl,phoneNumber,hometownCode,sexNum) VALUES (?,?,?,?,?,?,?,?,?,?,?)",
        {profile.missHome, profile.homeTown, profile.persionalized, profile.userName, profile.error,
         profile.userId, profile.liveCity, profile.userHeadUrl, profile.phoneNumber, profile.hometownCode,
         int(profile.sexNum)});
}

std::optional<QVariantMap> readConfigurationFromDataBase()
{
    // Separates a database that is not open, which gives no map, from one without settings, which
    // gives an empty map.
    if (!db().isOpen()) return {};
    DatabaseRows row = db().query("select * from SystemConfiguration");
    QVariantMap settings;
    // Each row writes the same six keys, so with several rows the last one read would win.
    while (row.next())
        for (const char *name : {"showPushNoti", "downloadPicWifiOnly", "downloadStoryWifiOnly",
                                 "uploadPicWifiOnly", "uploadStoryWifiOnly", "playStoryBackMode"})
            settings[name] = row.int32(name);
    return settings;
}

bool writeConfigurationToDB(const SystemConfiguration &configuration)
{
    // The update has no condition and reaches each row there is, but a table without rows stays
    // empty. The values follow the order of the placeholders, so a new setting must be added at
    // the same place in both, and to the names read above.
    return db().isOpen() &&
           db().execute(
               "update SystemConfiguration set showPushNoti=?,downloadPicWifiOnly=?,downloadStoryWifiOnly=?,"
               "uploadPicWifiOnly=?,uploadStoryWifiOnly=?,playStoryBackMode=?",
               {int(configuration.showPushNoti()), configuration.downloadPicWifiOnly(),
                int(configuration.downloadStoryWifiOnly()), int(configuration.uploadPicWifiOnly()),
                int(configuration.uploadStoryWifiOnly()), int(configuration.playStoryBackMode())});
}

} // namespace DatabaseOperation
