/*
 * Prepares the process for a test class and hands it to Qt Test, which calls init() before each
 * test function. Environment and setup come in a fixed order around the application object.
 */
#include "TestMain.h"

#include "TemporaryFolders.h"

#include <QGuiApplication>
#include <QRegularExpression>
#include <kit/AppSetup.h>
#include <kit/device/Camera.h>
#include <kit/device/OutsideApps.h>
#include <kit/storage/Secrets.h>

void NewsTest::init()
{
    // Qt Test forgets the pattern after each test function, so it is set every time.
    QTest::failOnWarning(QRegularExpression(u"qrc:/"_s));
    beforeEach();
}

int runTest(int argc, char **argv, const std::function<std::unique_ptr<NewsTest>()> &make)
{
    // Comes first, so that the home folder below already lies in the gathered place.
    gatherTemporaryFolders();
    const QTemporaryDir home;
    qputenv("ZENVORNEWS_HOME", home.path().toUtf8());
    qputenv("XDG_RUNTIME_DIR", home.path().toUtf8());
    // Values set outside win, so a run with QT_QPA_PLATFORM=xcb shows real windows.
    for (const auto &[name, value] : {std::pair{"QT_QPA_PLATFORM", "offscreen"},
                                      {"QT_QUICK_BACKEND", "software"},
                                      {"TZ", "Asia/Shanghai"}})
        if (!qEnvironmentVariableIsSet(name)) qputenv(name, value);
    AppSetup::beforeApplication();
    QGuiApplication application(argc, argv);
    AppSetup::afterApplication();
    OutsideApps::recordOnly();
    Camera::playFile({});
    Secrets::instance().useKeyFileOnly();
    const std::unique_ptr<NewsTest> test = make();
    return QTest::qExec(test.get(), argc, argv);
}
