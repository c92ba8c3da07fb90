#include "AppSetup.h"

#include <QCryptographicHash>
#include <QDir>
#include <QFont>
#include <QFontDatabase>
#include <QFontMetrics>
#include <QGuiApplication>
#include <QImageReader>
#include <QLoggingCategory>
#include <QQmlComponent>
#include <QQmlEngine>
#include <QQuickWindow>
#include <QStandardPaths>
#include <QStorageInfo>
#include <QThread>
#include <QThreadPool>
#include <QtEndian>
#include <fontconfig/fontconfig.h>
#include <future>
#include <link.h>
#include <malloc.h>
#include <sys/stat.h>
#include <unistd.h>

namespace {

// Each change of the memory's map holds up all threads, and a start made more than a thousand. So the heaps
// grow in large steps, and QML compiles for the processor only what runs often. Pictures stay outside the
// heaps: their memory goes back with them.
void askForMemoryInLargeSteps()
{
    constexpr int megabyte = 1 << 20;
    mallopt(M_TOP_PAD, 4 * megabyte);
    mallopt(M_MMAP_THRESHOLD, megabyte);
    mallopt(M_TRIM_THRESHOLD, 8 * megabyte);
    if (!qEnvironmentVariableIsSet("QV4_JIT_CALL_THRESHOLD")) qputenv("QV4_JIT_CALL_THRESHOLD", "50");
}

QString shortHash(const QByteArray &bytes)
{
    return QString::fromLatin1(QCryptographicHash::hash(bytes, QCryptographicHash::Sha1).toHex().left(16));
}

// The program itself has an empty name here.
int addTime(dl_phdr_info *file, size_t, void *times)
{
    struct stat found;
    if (stat(*file->dlpi_name ? file->dlpi_name : "/proc/self/exe", &found) == 0)
        static_cast<QByteArray *>(times)->append(reinterpret_cast<const char *>(&found.st_mtim),
                                                 sizeof found.st_mtim);
    return 0;
}

// A file tells its length, but Qt does not compare: what a full disk has cut short ends the app.
void removeCutShort(const QDir &compiledQml)
{
    constexpr qint64 placeOfLength = 24;
    for (const QFileInfo &entry : compiledQml.entryInfoList({u"*.qmlc"_s}, QDir::Files)) {
        QFile file(entry.filePath());
        quint32_le length;
        const bool isWhole = file.open(QIODevice::ReadOnly) && file.seek(placeOfLength) &&
                             file.read(reinterpret_cast<char *>(&length), sizeof length) == sizeof length &&
                             file.size() >= length;
        if (!isWhole) file.remove();
    }
}

// Qt finds compiled QML again by its address and time. But it stands on other files and on types of the
// program, and with those of another build it ends the app. So each build has a folder of its own, and the
// former builds of the same program lose theirs: one that still runs has read its files, or compiles anew.
void keepCompiledQmlOfThisBuild()
{
    if (qEnvironmentVariableIsSet("QML_DISK_CACHE_PATH")) return;
    const QString program = QFileInfo(u"/proc/self/exe"_s).symLinkTarget();
    const QDir qtsFolder(QStandardPaths::writableLocation(QStandardPaths::GenericCacheLocation) + u'/' +
                         QFileInfo(program).fileName() + u"/qmlcache"_s);
    for (const QString &file : qtsFolder.entryList(QDir::Files)) QFile::remove(qtsFolder.filePath(file));
    QByteArray times;
    dl_iterate_phdr(addTime, &times);
    const QDir builds(qtsFolder.filePath(shortHash(program.toUtf8())));
    const QString build = shortHash(times);
    for (const QString &other : builds.entryList(QDir::Dirs | QDir::NoDotAndDotDot))
        if (other != build) QDir(builds.filePath(other)).removeRecursively();
    const QDir own(builds.filePath(build));
    removeCutShort(own);
    qputenv("QML_DISK_CACHE_PATH", own.path().toUtf8());

    constexpr qint64 enoughRoom = 16 << 20;
    own.mkpath(u"."_s);
    if (QStorageInfo(own).bytesAvailable() >= enoughRoom) return;
    qputenv("QML_DISABLE_DISK_CACHE", "1");
    qputenv("MESA_SHADER_CACHE_DISABLE", "1"); // the driver's own, which ends the app when the disk is full
}

// Modules are loaded once for all engines. Nobody waits for this one's end.
std::future<void> importQtModules()
{
    const auto imported = std::make_shared<std::promise<void>>();
    std::future<void> import = imported->get_future();
    QThreadPool::globalInstance()->start([imported] {
        QQmlEngine engine;
        QQmlComponent(&engine).setData("import QtQuick\nimport QtQuick.Controls.Basic\nItem {}", {});
        imported->set_value();
    });
    return import;
}

// The icon font is installed in packed forms for web pages too, and Qt would choose one of those: unpacking
// it takes most of a frame, in each thread that draws an icon.
void loadFonts()
{
    static const char withoutPacked[] =
        "<fontconfig><selectfont><rejectfont><glob>*/MaterialIcons-*.woff*</glob></rejectfont></selectfont>"
        "</fontconfig>";
    if (FcConfig *fonts = FcInitLoadConfig()) {
        FcConfigParseAndLoadFromMemory(fonts, reinterpret_cast<const FcChar8 *>(withoutPacked), FcTrue);
        FcConfigSetCurrent(fonts);
        FcConfigDestroy(fonts);
    }
    QFontDatabase::families();
}

} // namespace

namespace AppSetup {

void beforeApplication()
{
    askForMemoryInLargeSteps();
    keepCompiledQmlOfThisBuild();
    // The web engine's own protection does not start for root, who runs the app on build machines only.
    if (geteuid() == 0 && !qEnvironmentVariable("QTWEBENGINE_CHROMIUM_FLAGS").contains(u"--no-sandbox"_s))
        qputenv("QTWEBENGINE_CHROMIUM_FLAGS", qgetenv("QTWEBENGINE_CHROMIUM_FLAGS") + " --no-sandbox");
    // The media library's other engine dies where one of its many optional parts is missing.
    if (!qEnvironmentVariableIsSet("QT_MEDIA_BACKEND")) qputenv("QT_MEDIA_BACKEND", "ffmpeg");
    QLoggingCategory::setFilterRules(u"qt.webenginecontext.info=false"_s);
    // The web engine is loaded later; this is all that it needs before there is an application.
    QCoreApplication::setAttribute(Qt::AA_ShareOpenGLContexts);
    QQuickWindow::setGraphicsApi(QSGRendererInterface::OpenGL);
}

void afterApplication()
{
    QFont font(u"WenQuanYi Micro Hei"_s);
    font.setFamilies({u"WenQuanYi Micro Hei"_s, u"Noto Color Emoji"_s});
    font.setPixelSize(14);
    QGuiApplication::setFont(font);
}

void whilePreparingScreens(const std::function<void()> &work)
{
    QThreadPool::globalInstance()->start(
        [] { QImageReader::supportedImageFormats(); }); // loads their plugins
    const std::unique_ptr<QThread> fonts(QThread::create(loadFonts));
    const std::future<void> modules = importQtModules();
    fonts->start();
    work();
    fonts->wait();
    QFontMetrics(QGuiApplication::font()).height(); // opens the font, which each thread does for itself
    modules.wait();
}

} // namespace AppSetup
