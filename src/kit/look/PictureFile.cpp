/*
 * Finds the file for a path or an address, and has ImageStore fetch it when it is not on the disk.
 * Each change of a wish, and the network's return while no file is known, leads to find().
 */
#include "PictureFile.h"

#include "ImageStore.h"

#include <QImageReader>
#include <kit/network/Reachability.h>

PictureFile::PictureFile(QObject *parent) : QObject(parent)
{
    connect(&Reachability::instance(), &Reachability::returned, this, [this] {
        if (m_file.isEmpty()) find();
    });
    connect(this, &PictureFile::wishChanged, this, &PictureFile::find);
}

void PictureFile::componentComplete()
{
    // classBegin() cleared this, so that properties set one by one in QML lead to one search. An
    // object made in C++ starts with it true and searches at once.
    m_complete = true;
    find();
}

void PictureFile::setAddress(const QString &address)
{
    if (std::exchange(m_address, address) != address) Q_EMIT wishChanged();
}

QSize PictureFile::pixels() const
{
    return m_file.isEmpty() ? QSize() : QImageReader(m_file.toLocalFile()).size();
}

void PictureFile::lookOnDisk()
{
    const ImageStore &store = ImageStore::instance();
    const bool isStored = m_path.isEmpty() && !m_address.isEmpty() && store.has(m_address);
    const QUrl file = QUrl::fromLocalFile(isStored ? store.path(m_address) : m_path);
    if (std::exchange(m_file, file) != file) Q_EMIT fileChanged();
}

void PictureFile::find()
{
    if (!m_complete) return;
    lookOnDisk();
    // Set before the fetch, which may answer within the call and switch it off again.
    setFetching(m_fetches && !m_address.isEmpty() && m_file.isEmpty());
    if (!m_fetching) return;
    ImageStore::instance().fetch(m_address, this, [this, asked = m_address](const QByteArray &) {
        // The address has changed meanwhile, and the newer search answers for itself.
        if (asked != m_address) return;
        lookOnDisk();
        setFetching(false);
    });
}

void PictureFile::setFetching(bool fetching)
{
    if (std::exchange(m_fetching, fetching) != fetching) Q_EMIT fetchingChanged();
}
