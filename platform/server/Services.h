#pragma once

#include "platform/server/Members.h"
#include "platform/server/Reply.h"
#include "platform/server/Request.h"
#include "platform/server/World.h"

#include <QHash>

#include <functional>

namespace platform {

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
    template <class State>
    State &the() const
    {
        return world.the<State>();
    }
};

// The service functions and pages by their routes, whatever the letter case:
//
//     "QueryParts", "view/Index"      a path that ends so
//     "/Mobile/Payment", "/"          this whole path
//     "picture/*", "*"                a path that begins so
//     "wrc:/", "partner:*" …          any of these on one host only (wrc.localhost)
//
// A route with a host goes before all without; then the whole path, the longer end, the longer beginning.
class Services
{
public:
    using Function = std::function<Reply(const Call &)>;
    struct Entry
    {
        QString name; // by which it is counted and made to fail: the last step that its route names, or "/"
        Function function;
        bool isOpen = false;
    };

    // Takes the place of what had this very route.
    void on(const QString &route, const Function &function) { add(route, function, false); }
    // The same for functions that need no valid session: logins, pictures, pages.
    void onOpen(const QString &route, const Function &function) { add(route, function, true); }

    const Entry *find(const Request &request) const;
    bool hasRoute(const QString &route) const { return m_entries.contains(route.toLower()); }
    bool hasFunction(const QString &name) const;

private:
    void add(const QString &route, const Function &function, bool isOpen);

    QHash<QString, Entry> m_entries;
};

} // namespace platform
