/*
 * Sends files to the platform in base64 blocks and fetches them back by the path that the upload
 * returned. The helpers upload(), pathIn() and download() form that chain: the path from the first
 * answer goes into the later blocks and into the download. The tests check that blocks join up
 * across a restart, that refused blocks leave the file alone, and that a thumbnail equals the
 * picture of that size.
 */
#include "Client.h"
#include "TestMain.h"

#include <QTemporaryDir>

using platform::Platform;

namespace {

// Sends one block. An empty path starts a new file, any other names the file to continue. The size
// is that of the whole file, not of the block: 9 fits three blocks of three bytes.
Answer upload(Client &client, const QString &path, qint64 position, const QString &base64, qint64 size = 9)
{
    // The file name sent here points at the platform's own data file. The returned path must not
    // contain it.
    const QJsonObject block{{"FileDataFromPhone", base64},
                            {"FileSize", size},
                            {"StartPosition", position},
                            {"UploadFileName", "../platform.json"}};
    return client.call(path.isEmpty() ? u"UploadFile"_s
                                      : "UploadFile?fileUrl=" + QUrl::toPercentEncoding(path),
                       {{"fileDTO", block}});
}

// The body is a bare JSON string. The brackets make it an array that fromJson() accepts, and
// parsing turns the escaped "\/" back into "/".
QString pathIn(const Answer &answer)
{
    return QJsonDocument::fromJson('[' + answer.body + ']')[0].toString();
}

// The host decides which service answers. It stays set on the client after the call.
Answer download(Client &client, const QByteArray &host, const QString &path)
{
    client.host = host + ".localhost";
    return client.send("GET", "/FileManage/GetFile?fileURL=" + QUrl::toPercentEncoding(path));
}

} // namespace

class TestFileServices : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void blocksBecomeAFileThatOutlastsARestart();
    void badBlocksChangeNothing();
    void thumbnailShowsItsPicture();
};

void TestFileServices::blocksBecomeAFileThatOutlastsARestart()
{
    const QTemporaryDir folder;
    QString path;
    {
        Platform platform(folder.path());
        QVERIFY(platform.listen());
        Client client(platform);
        const Answer first = upload(client, {}, 0, "YWJj");
        QVERIFY(first.body.startsWith("\"\\/"));
        path = pathIn(first);
        QVERIFY(!path.contains("platform.json"));
        QCOMPARE(pathIn(upload(client, path, 3, "ZGVm")), path);
    }
    Platform platform(folder.path());
    QVERIFY(platform.listen());
    Client client(platform);
    // The third block goes to a new Platform over the same folder, which must still know the path
    // and the six bytes before it.
    QCOMPARE(upload(client, path, 6, "Z2hp").status, 200);
    // Sending the middle block again overwrites bytes 3 to 5 and does not cut off what follows, so
    // the file stays "abcdefghi".
    QCOMPARE(upload(client, path, 3, "ZGVm").status, 200);
    for (const char *host : {"file", "upload"}) QCOMPARE(download(client, host, path).body, "abcdefghi");
    for (const char *host : {"news", "partner"}) QCOMPARE(download(client, host, path).status, 404);
    // The first path has the right form but another ending, the second tries to climb out of the
    // uploads.
    for (const QString &unknown : {path.chopped(12) + QString(12, '0'), u"/uploads/../platform.json"_s})
        QCOMPARE(download(client, "file", unknown).status, 404);
    QVERIFY(download(client, "file", "sea-1_16x16.jpg").body.startsWith("\xff\xd8"));
}

void TestFileServices::badBlocksChangeNothing()
{
    Platform platform{QString()};
    QVERIFY(platform.listen());
    Client client(platform);
    const QString path = pathIn(upload(client, {}, 0, "YWJj"));
    QCOMPARE(upload(client, "/uploads/../platform.json", 0, "ZGVm").status, 400);
    // The file holds 3 bytes, so a block at 4 would leave a gap.
    QCOMPARE(upload(client, path, 4, "ZGVm").status, 400);
    // Without a path the block begins a new file and has to start at 0.
    QCOMPARE(upload(client, {}, 3, "ZGVm").status, 400);
    QCOMPARE(upload(client, path, -1, "ZGVm").status, 400);
    QCOMPARE(upload(client, path, 3, "Z!Vm").status, 400);
    // 3 bytes at position 3 end at 6, beyond the stated size of 5.
    QCOMPARE(upload(client, path, 3, "ZGVm", 5).status, 400);
    // One byte more than 20 MiB is refused by the stated size alone.
    QCOMPARE(upload(client, path, 3, "ZGVm", 20 * 1024 * 1024 + 1).status, 400);
    QCOMPARE(download(client, "upload", path).body, "abc");

    // The inner upload runs first and supplies the path. A file of 0 bytes is valid and differs
    // from a missing one by its status 200.
    const Answer empty = download(client, "upload", pathIn(upload(client, {}, 0, "", 0)));
    QVERIFY(empty.status == 200 && empty.body.isEmpty());
}

void TestFileServices::thumbnailShowsItsPicture()
{
    Platform platform{QString()};
    QVERIFY(platform.listen());
    Client client(platform);
    const QByteArray small = client.send("GET", "/picture/sea-1/250x250.jpg").body;
    // The size in the source's name, 480x360, must give way to the width and height asked for,
    // whether the source is a bare name or a full address.
    for (const QString source : {"sea-1_480x360.jpg", "http://file.localhost/picture/sea-1/480x360.jpg"})
        QVERIFY(client.send("GET", "/GetImageThumbnail?imgURL=" + source + "&width=250&height=250").body ==
                small);
}

NEWS_TEST(TestFileServices)
#include "tst_fileservices.moc"
