#include "platform/server/Services.h"

#include <QDir>
#include <QJsonDocument>

namespace platform {

namespace {

// News keep their dates while a platform is started again and again on the same day.
QDateTime beginning(Store &store)
{
    const auto now = QDateTime::currentDateTime();
    const auto first = QDateTime::fromMSecsSinceEpoch(qint64(store.value("clock", "beginning").toDouble()));
    if (first <= now && first.secsTo(now) < 20 * 3600) return first;
    store.put("clock", "beginning", double(now.toMSecsSinceEpoch()));
    return now;
}

} // namespace

World::World(const QString &dataFolder) : store(dataFolder), accounts(store), content(beginning(store)) {}

QString World::address(const QString &service, const QString &path) const
{
    return u"http://%1.localhost:%2%3"_s.arg(service).arg(port).arg(path);
}

QString World::picture(const QString &id, int width, int height) const
{
    return address("file", u"/picture/%1/%2x%3.jpg"_s.arg(id).arg(width).arg(height));
}

void World::notice(const QString &text)
{
    notices << text;
    if (noticed) noticed(text);
}

Services::Services()
{
    addAnswerFiles();
    addNewsServices(*this);
    addCommentServices(*this);
    addReaderServices(*this);
    addPhotoSetServices(*this);
    addProfileServices(*this);
    addBindingServices(*this);
    addPortalPages(*this);
    addArticleServices(*this);
    addAccountServices(*this);
    addAppServices(*this);
    addPictureServices(*this);
}

void Services::add(const QString &name, const Function &function, bool isOpen)
{
    const QString plain = name.endsWith("/*") ? name.chopped(2) : name.section('/', -1);
    m_entries[name.toLower()] = {plain, function, isOpen};
}

// answers/Name.json is what the function Name always answers; "{news}" in it is the address of the news host.
void Services::addAnswerFiles()
{
    for (const QString &file : QDir(":/platform/answers").entryList()) {
        const QString name = file.section('.', 0, 0);
        on(name, [name](const Call &call) -> Reply {
            const QJsonValue answer = contentFile("answers/" + name);
            Reply reply = answer.isArray() ? Reply(answer.toArray()) : Reply(answer.toObject());
            for (const char *host : {"news", "file", "portal", "wrc", "pay", "game", "square"})
                reply.body.replace(QByteArray("{") + host + "}",
                                   call.world.address(QLatin1String(host), "").toUtf8());
            return reply;
        });
    }
}

const Services::Entry *Services::find(const QString &path) const
{
    const QStringList steps = path.toLower().split('/', Qt::SkipEmptyParts);
    if (steps.isEmpty()) return nullptr;
    for (const QString &name : {steps.mid(steps.size() - 2).join('/'), steps.last(), steps.first() + "/*"})
        if (const auto found = m_entries.constFind(name); found != m_entries.constEnd()) return &*found;
    return nullptr;
}

} // namespace platform
