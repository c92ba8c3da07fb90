#include "platform/server/World.h"

namespace platform {

World::World(const QString &dataFolder, PushService &push)
    : dataFolder(dataFolder), store(dataFolder), push(push)
{
}

World::~World()
{
    while (!m_made.empty()) m_made.pop_back();
}

QString World::address(const QString &host, const QString &path) const
{
    return u"http://%1.localhost:%2%3"_s.arg(host, QString::number(port), path);
}

QString World::picture(const QString &id, int width, int height) const
{
    return address("file",
                   u"/picture/%1/%2x%3.jpg"_s.arg(id, QString::number(width), QString::number(height)));
}

} // namespace platform
