/*
 * Finds the service function for a request by trying routes from the closest to the most general.
 * Routes are stored in lower case, with a host and a colon in front where they belong to one host.
 */
#include "platform/server/Services.h"

#include <algorithm>

namespace platform {

namespace {

QString functionName(const QString &route)
{
    QStringList steps = route.section(':', -1).split('/', Qt::SkipEmptyParts);
    steps.removeAll("*");
    return steps.isEmpty() ? "/" : steps.last();
}

// All that lead to this path, the closest first.
QStringList routesTo(const QString &path)
{
    const QStringList steps = path.toLower().split('/', Qt::SkipEmptyParts);
    QStringList routes{'/' + steps.join('/')};
    for (qsizetype first = 0; first < steps.size(); ++first) routes << steps.mid(first).join('/');
    for (qsizetype count = steps.size(); count > 0; --count) routes << steps.first(count).join('/') + "/*";
    return routes << "*";
}

} // namespace

void Services::add(const QString &route, const Function &function, bool isOpen)
{
    // Adding a route again replaces its entry.
    m_entries[route.toLower()] = {functionName(route), function, isOpen};
}

const Services::Entry *Services::find(const Request &request) const
{
    const QStringList routes = routesTo(request.path);
    // The host's own routes all come first, so even "news:*" wins over an exact route without a
    // host.
    for (const QString &host : {QString(request.hostName() + ':'), QString()})
        for (const QString &route : routes)
            if (const auto found = m_entries.constFind(host + route); found != m_entries.constEnd())
                return &*found;
    return nullptr;
}

bool Services::hasFunction(const QString &name) const
{
    return std::any_of(m_entries.begin(), m_entries.end(), [&](const Entry &entry) {
        return entry.name.compare(name, Qt::CaseInsensitive) == 0;
    });
}

} // namespace platform
