#pragma once

#include "platform/accounts/Accounts.h"
#include "platform/accounts/Codes.h"
#include "platform/news/Content.h"
#include "platform/painters/Pictures.h"
#include "platform/server/Members.h"
#include "platform/server/Reply.h"
#include "platform/server/Request.h"
#include "platform/server/Store.h"

#include <QMap>

#include <functional>

namespace platform {

// Everything the service functions work with.
struct World
{
    explicit World(const QString &dataFolder);

    Store store;
    Accounts accounts;
    Content content;
    Pictures pictures;
    Codes codes;
    quint16 port = 0;
    // What the operator has to know (codes that were sent by SMS or mail), newest last.
    QStringList notices;

    // "http://news.localhost:8088/…"
    QString address(const QString &service, const QString &path) const;
    QString picture(const QString &id, int width, int height) const;
    void notice(const QString &text);
    std::function<void(const QString &)> noticed;
};

// One call of a service function: what was sent, who sent it, and the world.
struct Call
{
    const Request &request;
    World &world;
    Members members;
    QString userId; // of the session; "" without one

    QString text(const char *name) const { return members.text(QLatin1String(name)); }
    qint64 number(const char *name, qint64 otherwise = 0) const
    {
        return members.number(QLatin1String(name), otherwise);
    }
    bool has(const char *name) const { return members.has(QLatin1String(name)); }
    // The user the call speaks of; the session's user when it names none.
    QString user(const char *name = "userId") const { return text(name).isEmpty() ? userId : text(name); }
};

// The service functions by name. The host and the path before the name do not matter, nor does letter case.
class Services
{
public:
    using Function = std::function<Reply(const Call &)>;
    struct Entry
    {
        QString name;
        Function function;
        bool isOpen = false;
    };

    Services();

    // A name with a slash holds for that end of the path only and goes before a plain one.
    // "picture/*" holds for everything below /picture.
    void on(const QString &name, const Function &function) { add(name, function, false); }
    // The same for functions that need no valid session: logins, pictures, pages.
    void onOpen(const QString &name, const Function &function) { add(name, function, true); }
    const Entry *find(const QString &path) const;

private:
    void add(const QString &name, const Function &function, bool isOpen);
    void addAnswerFiles();

    QMap<QString, Entry> m_entries;
};

void addNewsServices(Services &services);
void addCommentServices(Services &services);
void addReaderServices(Services &services);
void addPhotoSetServices(Services &services);
void addProfileServices(Services &services);
void addBindingServices(Services &services);
void addPortalPages(Services &services);
void addArticleServices(Services &services);
void addAccountServices(Services &services);
void addAppServices(Services &services);
void addPictureServices(Services &services);

} // namespace platform
