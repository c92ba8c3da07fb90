#pragma once

#include <QObject>
#include <QUrl>
#include <QtQmlIntegration/qqmlintegration.h>

// The file on the disk that holds a picture from the network. A picture that could not be had is asked for
// again when the network returns.
class PictureFile : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString address READ address WRITE setAddress NOTIFY addressChanged)
    // Empty until the picture is there.
    Q_PROPERTY(QUrl file READ file NOTIFY fileChanged)
public:
    explicit PictureFile(QObject *parent = nullptr);

    QString address() const { return m_address; }
    void setAddress(const QString &address);
    QUrl file() const { return m_file; }

Q_SIGNALS:
    void addressChanged();
    void fileChanged();

private:
    void lookOnDisk();
    void fetchIfMissing();

    QString m_address;
    QUrl m_file;
};
