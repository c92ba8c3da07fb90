#pragma once

#include <QHash>
#include <QObject>
#include <QPointer>
#include <QSize>
#include <functional>

// Pictures from the network, kept on disk. QML shows them with `Picture { address: … }`.
class ImageStore : public QObject
{
    Q_OBJECT
public:
    using Done = std::function<void(const QByteArray &bytes)>;

    static ImageStore &instance();

    // The picture's bytes from the disk or the network; none when it cannot be had.
    void fetch(const QString &address, QObject *context, Done done);
    // From the disk only.
    QByteArray stored(const QString &address) const;
    // Not when its file is damaged: then it is fetched again.
    bool has(const QString &address) const;
    // In pixels and upright, without decoding it; empty when it is not stored.
    QSize storedSize(const QString &address) const;
    QString path(const QString &address) const;
    QString folder() const;
    void clear();

private:
    void arrived(const QString &address, const QByteArray &bytes);

    QHash<QString, QList<std::pair<QPointer<QObject>, Done>>> m_waiting;
};
