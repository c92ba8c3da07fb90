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

inline bool start(Reader &phone)
{
    phone.start();
    return phone->sees("中小学早到校时间下周起推迟") && phone->tap("menu:我的") && phone->tap("我的账号");
}

// From the reader's own page, once whatever lay over it has gone.
inline bool openMyAccount(Reader &phone)
{
    return Phone::waitFor([] { return session()->isUserOfficialLogin(); }) && phone->losesSight("back") &&
           phone->tap("我的账号") && phone->holds("logout button") && isQuiet();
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
