#include "Plugin.h"

#include <QFileInfo>
#include <QLibrary>
#include <QThreadPool>
#include <dlfcn.h>

namespace {

// Plugins lie beside kit's own library, wherever the program is.
QString pluginFile(const QString &name)
{
    static const char inKit = 0;
    Dl_info kit{};
    dladdr(&inKit, &kit);
    return u"%1/lib%2.so"_s.arg(QFileInfo(QFile::decodeName(kit.dli_fname)).absolutePath(), name);
}

} // namespace

namespace Plugin {

void preload(const QString &name)
{
    QThreadPool::globalInstance()->start([name] { QLibrary(pluginFile(name)).load(); });
}

void *make(const QString &name)
{
    QLibrary library(pluginFile(name));
    const auto maker = reinterpret_cast<void *(*)()>(library.resolve("makePlugin"));
    if (!maker) qFatal("%s", qPrintable(library.errorString()));
    return maker();
}

} // namespace Plugin
