// Whether a long conversation scrolls smoothly when nothing but the processor draws it, and what its pictures
// leave behind.
#include "Scrolling.h"

#include <QDir>
#include <QQmlComponent>
#include <QTemporaryDir>
#include <QTest>
#include <QThreadPool>
#include <chat/bubbles/table/ConversationTable.h>
#include <kit/look/ImageStore.h>
#include <kit/look/Photos.h>
#include <kit/screens/PhoneWindow.h>
#include <kit/storage/Files.h>
#include <platform/painters/Pictures.h>

namespace {

// Types 1 and 2 alternate, and each fifth row has a time above it. Row 5 takes the second text
// with its link ending in 5, is of type 2 and shows the time; row 7 takes the fourth text and
// shows none.
QList<MessageModel> textRows(int count)
{
    const QStringList texts{
        u"周末有什么好去处？[微笑]"_s,
        u"去西湖吧[大笑]这几天桃花正好，攻略在 http://news.example/westlake/%1 慢慢看"_s,
        u"好[大笑][大笑]到了打 13800000001"_s,
        u"早上七点前人少，从断桥走到孤山，再坐船去三潭印月。\n照片发到 ye@example.com 就好[微笑]"_s};
    QList<MessageModel> rows;
    for (int row = 0; row < count; ++row)
        rows.append(
            {.messageContent = QString(texts[row % texts.size()]).replace(u"%1"_s, QString::number(row)),
             .messageType = 1 + row % 2,
             .messageTime = row % 5 == 0 ? u"昨天09:15"_s : QString(),
             .isSendScuess = true,
             .messageGid = QString::number(row)});
    return rows;
}

// Own ones with their bytes and received ones on the disk, in turn; no two are the same picture.
QList<MessageModel> pictureRows(int count)
{
    // The folder must be there before the first received picture is written into it.
    QDir().mkpath(ImageStore::instance().folder());
    QList<MessageModel> rows;
    for (int row = 0; row < count; ++row) {
        // Odd rows are own ones and carry their bytes in the model. Even rows carry only an
        // address, under whose path the file already lies, so that they need no network.
        const bool isOwn = row % 2 == 1;
        const QString id = QString::number(row), address = u"http://files.localhost/"_s + id;
        const QByteArray bytes =
            Photos::jpeg(platform::Pictures::paint(u"sea-"_s + id, {640, 480}), isOwn ? 0.1 : 0.9);
        if (!isOwn) Files::replace(ImageStore::instance().path(address), bytes);
        rows.append({.messageContent = u"[image]"_s,
                     .messageType = isOwn ? 2 : 1,
                     .imagePhoto = isOwn ? bytes : QByteArray(),
                     .isSendScuess = true,
                     .messageGid = id,
                     .chatUrl = isOwn ? QString() : address});
    }
    return rows;
}

// The table comes, does what is asked of its list from the first row on, and goes.
bool withTable(QQuickView &window, const QList<MessageModel> &rows,
               const std::function<bool(QQuickItem &)> &work)
{
    // Declared before the view, and therefore destroyed after it, since the view holds a pointer
    // to the table.
    ConversationTable table;
    table.setRows(rows);
    QQmlComponent component(window.engine(), QUrl(u"qrc:/qml/News/Chat/ConversationTableView.qml"_s));
    const std::unique_ptr<QObject> made(component.createWithInitialProperties(
        {{u"table"_s, QVariant::fromValue(&table)}, {u"y"_s, 64}, {u"width"_s, 320}, {u"height"_s, 454}}));
    auto *view = qobject_cast<QQuickItem *>(made.get());
    // Creation gives null when the QML cannot be loaded, and the component then knows the reason.
    if (!view) qFatal("%s", qPrintable(component.errorString()));
    view->setParentItem(window.contentItem());
    auto *list = view->findChild<QQuickItem *>(u"conversation"_s);
    // The scrolling goes down from where the list stands, so it has to begin at the first row to
    // pass them all.
    QMetaObject::invokeMethod(list, "positionViewAtBeginning");
    // A set of keys, so that a picture decoded twice on its way through the list counts once.
    QSet<QString> shown;
    QObject::connect(table.pictures(), &BubblePictures::decoded, [&](const QString &key) { shown << key; });
    const bool keeps = work(*list);
    const qsizetype pictures = std::ranges::count_if(rows, &MessageModel::isPicture);
    // A list that hurried past its pictures would look smooth for the wrong reason. Rows of text
    // have no pictures, so for them the check passes with 0.
    if (shown.size() < pictures) qFatal("only %lld of %lld pictures were shown", shown.size(), pictures);
    return keeps;
}

// Frames follow each other faster here than on a screen, and would hurry past pictures that a reader sees.
void finishDecoding() { QThreadPool::globalInstance()->waitForDone(); }

// Brings the window to rest before memory is read, in an order that matters: decoding ends, its
// results are delivered, what was marked for deletion goes, and a frame is drawn without it.
void settle(QQuickView &window)
{
    finishDecoding();
    QCoreApplication::processEvents();
    // Sent by hand, because processEvents called outside a running event loop can leave deferred
    // deletions waiting.
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    window.grabWindow();
    QTest::qWait(1'000);
}

} // namespace

int main(int argc, char **argv)
{
    const QTemporaryDir home;
    qputenv("ZENVORNEWS_HOME", home.path().toUtf8());
    const auto application = Measure::softwareApplication(argc, argv);
    PhoneWindow phone;
    const std::unique_ptr<QQuickView> window(phone.makeView());
    window->show();
    phone.makeKeyAndVisible();
    const auto scrolls = [&](const char *what, const QList<MessageModel> &rows) {
        return withTable(*window, rows, [&](QQuickItem &list) {
            // The number of rows is also the fewest frames allowed: at 50 points a frame, 500
            // bubbles must fill about 25,000 points, or the measure fails. Decoding ends before
            // each frame, outside its time.
            return Measure::scrollsSmoothly(what, *window, list, size_t(rows.size()), finishDecoding);
        });
    };

    // Running the text first also warms up the window, the fonts and the QML before the memory is
    // read for the pictures.
    bool keeps =
        scrolls("500 bubbles with emoticons and links: frame 95 of 100, against 16.7 ms", textRows(500));
    // Made before the first reading and kept to the end, so that the bytes in these rows are in
    // both readings and cancel out.
    const QList<MessageModel> pictures = pictureRows(200);
    settle(*window);
    const double before = Measure::memoryWithoutFreeRoom();
    // The operator does not skip its right side, so the pictures are measured even after the text
    // has failed.
    keeps &= scrolls("200 picture bubbles: frame 95 of 100, against 16.7 ms", pictures);
    // The same settling as before the first reading, so that the two can be compared.
    settle(*window);
    keeps &= Measure::keeps("200 picture bubbles: left behind", Measure::memory() - before, 10, "MB");
    return keeps ? 0 : 1;
}
