#include "PictureFile.h"

#include "ImageStore.h"

#include <QFile>
#include <kit/network/Reachability.h>

PictureFile::PictureFile(QObject *parent) : QObject(parent)
{
    connect(&Reachability::instance(), &Reachability::returned, this, &PictureFile::fetchIfMissing);
}

void PictureFile::setAddress(const QString &address)
{
    if (std::exchange(m_address, address) == address) return;
    Q_EMIT addressChanged();
    lookOnDisk();
    fetchIfMissing();
}

void PictureFile::lookOnDisk()
{
    const QString path = m_address.isEmpty() ? QString() : ImageStore::instance().path(m_address);
    const QUrl file = QFile::exists(path) ? QUrl::fromLocalFile(path) : QUrl();
    if (std::exchange(m_file, file) != file) Q_EMIT fileChanged();
}

void PictureFile::fetchIfMissing()
{
    if (m_address.isEmpty() || !m_file.isEmpty()) return;
    ImageStore::instance().fetch(m_address, this, [this](const QByteArray &) { lookOnDisk(); });
}
