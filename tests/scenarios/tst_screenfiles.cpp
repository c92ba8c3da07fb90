#include "TestMain.h"

#include <QDirIterator>
#include <QQmlComponent>
#include <QQmlEngine>

// Faulty QML is otherwise only a line in the log, and only when somebody opens that very screen.
class TestScreenFiles : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void everyFileLoads();
};

void TestScreenFiles::everyFileLoads()
{
    QQmlEngine engine;
    engine.addImportPath("qrc:/qml");
    QDirIterator files(":/qml/News", {"*.qml"}, QDir::Files, QDirIterator::Subdirectories);
    QVERIFY(files.hasNext());
    QString faults;
    while (files.hasNext()) faults += QQmlComponent(&engine, QUrl("qrc" + files.next())).errorString();
    QVERIFY2(faults.isEmpty(), qPrintable(faults));
}

NEWS_TEST(TestScreenFiles)
#include "tst_screenfiles.moc"
