#include "Phone.h"
#include "TestMain.h"

#include <QDirIterator>
#include <QProcess>
#include <QTemporaryDir>

// Compiled QML on the disk, with this program as the one that changes.
class TestCompiledQml : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void screenOpens() { QVERIFY(Phone().view()->rootObject()); }
    void buildReadsItsOwnAlone();
};

void TestCompiledQml::buildReadsItsOwnAlone()
{
    const QTemporaryDir place;
    const QString program = place.filePath("app"), cache = place.filePath("cache");
    QVERIFY(QFile::copy(QCoreApplication::applicationFilePath(), program));
    QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
    environment.insert("XDG_CACHE_HOME", cache);
    environment.remove("QML_DISK_CACHE_PATH");
    // What lies there after a run, with its times.
    const auto run = [&] {
        QProcess app;
        app.setProcessEnvironment(environment);
        app.start(program, {"screenOpens"});
        QMap<QString, QDateTime> files;
        if (!app.waitForFinished() || app.exitCode() != 0) return files;
        for (QDirIterator all(cache, {"*.qmlc"}, QDir::Files, QDirIterator::Subdirectories); all.hasNext();)
            files.insert(all.next(), all.fileInfo().lastModified());
        return files;
    };
    const auto first = run();
    QVERIFY(!first.isEmpty());
    QCOMPARE(run(), first);

    // A full disk has kept the beginning of one, and nothing of another.
    int length = 4'096;
    for (const auto &[name, time] : first.asKeyValueRange()) {
        QFile file(name);
        if (file.size() <= 4'096) continue;
        QVERIFY(file.open(QIODevice::ReadWrite) && file.resize(std::exchange(length, 0)));
        QVERIFY(file.setFileTime(time, QFile::FileModificationTime));
    }
    QCOMPARE(run().keys(), first.keys());

    const QString ofFormerVersion = cache + "/app/qmlcache/0123.qmlc";
    QVERIFY(QFile(ofFormerVersion).open(QIODevice::WriteOnly));
    QFile built(program);
    QVERIFY(built.open(QIODevice::ReadWrite) &&
            built.setFileTime(QDateTime::currentDateTime().addDays(-1), QFile::FileModificationTime));
    built.close();
    const auto second = run();
    QCOMPARE(second.size(), first.size());
    for (const QString &file : second.keys()) QVERIFY2(!first.contains(file), qPrintable(file));
    QVERIFY(!second.contains(ofFormerVersion));
}

NEWS_TEST(TestCompiledQml)
#include "tst_compiledqml.moc"
