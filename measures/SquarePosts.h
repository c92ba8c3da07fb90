#pragma once

#include <QJsonArray>
#include <QJsonObject>
#include <QTest>
#include <kit/look/ImageStore.h>
#include <square/data/HDHttpRequest.h>

namespace Measure {

// The platform's newest posts of all kinds, with their photos, links, praises and comments.
inline QJsonArray newestPosts()
{
    QObject receiver;
    QJsonArray posts;
    const QJsonObject body{{u"param"_s, QJsonObject{{u"KQSInfoPager"_s, 0}}}};
    HDHttpRequest::requestWithURL(SquareAddress::query(u"GetAllKQSInfo"_s), body, &receiver,
                                  [&](const QJsonValue &reply) { posts = reply[u"Data"].toArray(); });
    if (!QTest::qWaitFor([&] { return !posts.isEmpty(); })) qFatal("the platform has no posts");
    return posts;
}

// Into the cache, so that no frame waits for the network.
inline void fetchPictures(const QJsonArray &posts)
{
    QObject receiver;
    QStringList addresses;
    for (const QJsonValue &post : posts)
        for (const QString &key : {u"SmPhotoUrl"_s, u"PhotoUrl"_s, u"UserIcon"_s})
            addresses += post[key].toString().split(u',', Qt::SkipEmptyParts);
    qsizetype missing = addresses.size();
    for (const QString &address : std::as_const(addresses))
        ImageStore::instance().fetch(address, &receiver, [&](const QByteArray &) { --missing; });
    if (!QTest::qWaitFor([&] { return missing == 0; }, 60'000)) qFatal("the pictures do not come");
}

} // namespace Measure
