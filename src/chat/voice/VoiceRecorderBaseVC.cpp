/*
 * Measures voices and builds the paths of their files in the cache folder, which is made on the
 * way whenever a path is asked for.
 */
#include "VoiceRecorderBaseVC.h"

#include "Amr.h"

#include <QDir>
#include <kit/Clock.h>
#include <kit/storage/Files.h>

double RecordedVoice::returnSoundTime(const QByteArray &amr) { return Amr::seconds(amr); }

// The fraction is cut off before the bounds apply: 0.4 gives 1, 7.9 gives 7 and 61.2 gives 60.
int RecordedVoice::soundTime(const QByteArray &amr) { return qBound(1, int(returnSoundTime(amr)), 60); }

QString VoiceRecorderBaseVC::getCurrentTimeString()
{
    return Clock::now().toLocalTime().toString(u"yyyyMMddHHmmss");
}

QString VoiceRecorderBaseVC::getCacheDirectory()
{
    const QString folder = Files::caches() + u"/Voice"_s;
    QDir().mkpath(folder);
    return folder;
}

QString VoiceRecorderBaseVC::getPathByFileName(const QString &name, const QString &type)
{
    const QString path = getCacheDirectory() + u'/' + name;
    return type.isEmpty() ? path : path + u'.' + type;
}
