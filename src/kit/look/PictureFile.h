#pragma once

#include <QObject>
#include <QQmlParserStatus>
#include <QSize>
#include <QUrl>
#include <QtQmlIntegration/qqmlintegration.h>

// The file on the disk that holds a picture. One from the network that could not be had is asked for again
// when the network returns.
class PictureFile : public QObject, public QQmlParserStatus
{
    Q_OBJECT
    QML_ELEMENT
    Q_INTERFACES(QQmlParserStatus)
    Q_PROPERTY(QString address READ address WRITE setAddress NOTIFY wishChanged)
    // A file of the app's own, in place of an address.
    Q_PROPERTY(QString path MEMBER m_path NOTIFY wishChanged)
    // While it is off, only what is stored shows.
    Q_PROPERTY(bool fetches MEMBER m_fetches NOTIFY wishChanged)
    Q_PROPERTY(bool fetching READ isFetching NOTIFY fetchingChanged)
    // Empty until the picture is there.
    Q_PROPERTY(QUrl file READ file NOTIFY fileChanged)
public:
    explicit PictureFile(QObject *parent = nullptr);

    QString address() const { return m_address; }
    void setAddress(const QString &address);
    QUrl file() const { return m_file; }
    bool isFetching() const { return m_fetching; }
    // From the file's head, as it is stored: before any turn.
    Q_INVOKABLE QSize pixels() const;

    void classBegin() override { m_complete = false; }
    void componentComplete() override;

Q_SIGNALS:
    void wishChanged();
    void fetchingChanged();
    void fileChanged();

private:
    void lookOnDisk();
    void find();
    void setFetching(bool fetching);

    QString m_address;
    QString m_path;
    QUrl m_file;
    bool m_fetches = true;
    bool m_fetching = false;
    bool m_complete = true;
};
