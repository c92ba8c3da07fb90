#include "platform/server/Request.h"

namespace platform {

QByteArray Request::header(const QByteArray &name) const
{
    for (const auto &header : headers)
        if (header.first.compare(name, Qt::CaseInsensitive) == 0) return header.second;
    return {};
}

QString Request::hostName() const
{
    const QString name = host.section(':', 0, 0).toLower(), domain = ".localhost";
    return name.endsWith(domain) ? name.chopped(domain.size()) : name;
}

} // namespace platform
