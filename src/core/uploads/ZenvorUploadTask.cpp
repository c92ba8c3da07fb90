/*
 * Decides whether an upload can go on where it stopped, and turns a task into a property list and
 * back. The two tables tie each archive key to its member; archived and unarchived both walk them,
 * so a field added there is written and read alike. State and date are handled apart, and isRun is
 * not saved, since no worker outlives the process.
 */
#include "ZenvorUploadTask.h"

#include <QVariantMap>
#include <kit/storage/PropertyList.h>

namespace {

const std::pair<QString, QString ZenvorUploadTask::*> archivedTexts[] = {
    {u"_filePath"_s, &ZenvorUploadTask::filePath},   {u"_name"_s, &ZenvorUploadTask::name},
    {u"_guid"_s, &ZenvorUploadTask::guid},           {u"_serverUrl"_s, &ZenvorUploadTask::serverUrl},
    {u"_uploadUrl"_s, &ZenvorUploadTask::uploadUrl}, {u"_downloadUrl"_s, &ZenvorUploadTask::downloadUrl},
    {u"_message"_s, &ZenvorUploadTask::message}};
const std::pair<QString, qint64 ZenvorUploadTask::*> archivedSizes[] = {
    {u"_fileSize"_s, &ZenvorUploadTask::fileSize},
    {u"_updatedSize"_s, &ZenvorUploadTask::updatedSize},
    {u"_blockSize"_s, &ZenvorUploadTask::blockSize}};

} // namespace

void ZenvorUploadTask::prepareFor(qint64 size)
{
    // The addresses differ and a download address exists once a block was accepted. With 100 of
    // 250 bytes confirmed, a file of 250 goes on at 100, while one of 300 begins again at 0.
    const bool canGoOn = size == fileSize && uploadUrl != serverUrl && !downloadUrl.isEmpty();
    fileSize = size;
    if (canGoOn) return;
    updatedSize = 0;
    uploadUrl = serverUrl;
    downloadUrl.clear();
}

QString ZenvorUploadTask::description() const
{
    return u"name:%1 guid:%2 _state:%3 blockSize:%4kb Date:%5  :%6"_s.arg(
        name, guid, QString::number(state), QString::number(blockSize), date.toString(Qt::ISODate), message);
}

QByteArray ZenvorUploadTask::archived() const
{
    // The state is stored as its number, so renumbering the enum would change the meaning of saved
    // tasks.
    QVariantMap values{{u"_state"_s, int(state)}, {u"_date"_s, date}};
    for (const auto &[key, text] : archivedTexts) values[key] = this->*text;
    for (const auto &[key, size] : archivedSizes) values[key] = this->*size;
    return PropertyList::text(values);
}

std::optional<ZenvorUploadTask> ZenvorUploadTask::unarchived(const QByteArray &archive)
{
    const QVariantMap values = PropertyList::parse(archive).toMap();
    ZenvorUploadTask task;
    for (const auto &[key, text] : archivedTexts) task.*text = values[key].toString();
    for (const auto &[key, size] : archivedSizes) task.*size = values[key].toLongLong();
    // A missing state must not become 0, which is Uploading; -1 fails the range check below, as
    // does an archive that is no map.
    const int state = values.value(u"_state"_s, -1).toInt();
    // A block size of 0 would cut empty blocks, and the upload would never advance.
    if (state < Uploading || state > Deleted || task.blockSize <= 0 || task.updatedSize < 0)
        return std::nullopt;
    task.state = State(state);
    if (task.isUnderWay()) task.state = Stopped; // no worker has come along
    task.date = values[u"_date"_s].toDateTime();
    // Equal addresses make prepareFor start from the first byte.
    if (task.uploadUrl.isEmpty()) task.uploadUrl = task.serverUrl;
    return task;
}
