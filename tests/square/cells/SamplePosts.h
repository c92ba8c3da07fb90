/*
 * Puts posts together for tests by chained calls: each step changes the Sample in place and
 * returns it. Sample has no data members of its own, so it can be copied into a plain HDNoticeMain
 * without losing anything. Order matters where steps write the same field, as link() and hot() do
 * with `source`. setReader() sets the session to the same user id that own() gives an author.
 */
#pragma once

#include <kit/Clock.h>
#include <session/FileUtil.h>
#include <square/data/HDCommonCore.h>
#include <square/data/records/HDNoticeMain.h>

// A post that a test puts together: Sample("你好").photos(4).praises(2).
struct Sample : HDNoticeMain
{
    // Starts as a plain post of "author", sent at the present time of Clock, so a test that stops
    // the clock must do so before it builds samples.
    explicit Sample(const QString &text = {}, const QString &id = "post")
    {
        noticeid = id;
        source = "9";
        appId = "app";
        content = text;
        by("author", "叶清欢").at(Clock::now());
    }

    Sample &by(const QString &id, const QString &name)
    {
        userid = id;
        userIcon = picture(id);
        userinfo = {name, userIcon, id};
        return *this;
    }
    Sample &own() { return by("reader", "阿树"); }
    Sample &at(const QDateTime &time)
    {
        sendtime = HDCommonCore::dateToString(time, HDCommonCore::postTimeFormat);
        return *this;
    }
    Sample &from(const QString &app)
    {
        appName = app;
        return *this;
    }
    // Fills both address lists alike, joined by commas. A count of 0 leaves them empty.
    Sample &photos(int count)
    {
        QStringList addresses;
        for (int index = 0; index < count; ++index) addresses << picture("photo" + QString::number(index));
        photourl = smphoto_url = addresses.join(',');
        return *this;
    }
    Sample &link(const QString &title, const QString &photo = picture("link"),
                 const QString &words = "分享了一条新闻")
    {
        source = "1";
        label = words;
        // Moves the text out of `content` into the link's data, so a text has to be given before
        // this call.
        data = {.content = std::exchange(content, {}),
                .photoURL = photo,
                .shareURL = "http://a.example/1",
                .title = title};
        return *this;
    }
    Sample &praisedBy(const QString &id, const QString &name)
    {
        supports << HDNoticePraise{
            .praiseid = id + "'s praise", .userid = id, .userinfo = {name, picture(id), id}};
        return *this;
    }
    Sample &praises(int count)
    {
        // The six names repeat, so the seventh praiser is called like the first, but the ids
        // "fan0", "fan1" and so on stay different.
        for (int index = 0; index < count; ++index)
            praisedBy("fan" + QString::number(index), names[index % names.size()]);
        return *this;
    }
    Sample &comment(const QString &name, const QString &text, const QString &id = "commenter")
    {
        comments << HDNoticeComment{.userid = id, .userinfo = {name, {}, id}, .content = text};
        return *this;
    }
    // All these comments come from the same user id; the number at the end of each text tells them
    // apart.
    Sample &answers(int count)
    {
        for (int index = 0; index < count; ++index)
            comment(names[index % names.size()], "好看" + QString::number(index));
        return *this;
    }
    Sample &more()
    {
        hasMoreComment = "1";
        return *this;
    }
    Sample &hot(const QList<HDCHotData> &entries)
    {
        source = "11";
        hotDatas = entries;
        return *this;
    }

    static QString picture(const QString &name) { return "http://pictures.localhost:1/" + name; }
    static inline const QStringList names{"小满", "江予安", "林深", "南风", "陈一白", "苏小棠"};
};

// The reader is the user "reader", or a guest.
inline void setReader(bool loggedIn)
{
    // The user name "ashu" differs from the name that own() writes into a post, which shows
    // whether a name came from the session or from the post.
    FileUtil::changeUserInfo({{"USERNAME", "ashu"},
                              {"LOGINSTATUS", loggedIn ? "YES" : "NO"},
                              {"LOGINUSERID", loggedIn ? "reader" : ""},
                              {"ANONYMOUSUSERNAME", "guest"}});
}
