#pragma once

#include "../account/FormFilling.h"
#include "Story.h"

#include <QDirIterator>
#include <QThread>
#include <session/LoginAndRegister.h>

// Steps that the stories about accounts share.
namespace AccountStory {

using Reader = FormFilling<Story>;

inline QString logged;

inline bool isQuiet()
{
    return Phone::waitFor([] { return Hud::texts().isEmpty(); });
}

inline bool showsBriefly(const QString &text)
{
    return Phone::waitFor([&] { return Hud::texts().contains(text); });
}

// From 我的 or the settings, once whatever lay over them has gone.
inline bool openMyAccount(Reader &phone)
{
    const auto isBack = [&] {
        return session()->isUserOfficialLogin() && (phone->item("user row") || phone->item("账号管理"));
    };
    return Phone::waitFor(isBack) && (phone->item("账号管理") || phone->tap("设置")) &&
           phone->tap("账号管理") && phone->holds("logout button") && isQuiet();
}

// Up to the login form, or to the account of somebody who is logged in.
inline bool start(Reader &phone)
{
    phone.start();
    return phone->sees("中小学早到校时间下周起推迟") && phone->tap("menu:我的") &&
           (session()->isUserOfficialLogin() ? openMyAccount(phone) : phone->tap("user row"));
}

inline bool logIn(Reader &phone, const QString &account, const QString &password)
{
    return phone.enter("account", account) && phone.enter("password", password) && phone->tap("login button");
}

// What the reader's mail program shows behind a link, or behind the form that is sent from there.
inline QString visit(const QString &address, const std::optional<QByteArray> &form = {})
{
    QObject browser;
    std::optional<QString> page;
    HttpClient::instance().send(
        {form ? "POST" : "GET", address, {{"Content-Type", "application/x-www-form-urlencoded"}}, form},
        &browser, [&](const HttpReply &reply) { page = reply.body; });
    return Phone::waitFor([&] { return page.has_value(); }) ? *page : QString();
}

inline void keepTheLog()
{
    static const QtMessageHandler usualLog =
        qInstallMessageHandler([](QtMsgType type, const QMessageLogContext &context, const QString &line) {
            if (QThread::currentThread() == qApp->thread()) logged += line;
            usualLog(type, context, line);
        });
}

// The log and every file of the app.
inline QString everythingWritten()
{
    QString written = logged;
    for (QDirIterator files(qEnvironmentVariable("ZENVORNEWS_HOME"), QDir::Files | QDir::Hidden,
                            QDirIterator::Subdirectories);
         files.hasNext();) {
        QFile file(files.next());
        if (file.open(QFile::ReadOnly)) written += QString::fromLatin1(file.readAll());
    }
    return written;
}

} // namespace AccountStory
