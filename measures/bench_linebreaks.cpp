// What comments full of line breaks cost: a first page of them, opened and scrolled to its end, against the
// same page with one line each. Every page is read by a process of its own.
#include "Measure.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QProcess>
#include <QQmlComponent>
#include <QQuickView>
#include <QTemporaryDir>
#include <comments/ArticleCommentsController.h>
#include <comments/CheckAllCommentViewController.h>
#include <kit/screens/PhoneWindow.h>
#include <platform/Platform.h>
#include <session/Endpoints.h>

namespace {

// Plays two parts. Started without arguments, it measures: memoryOf starts the same program again
// with a place and a number of breaks, and keepsItsMemory divides the memory for 498 breaks by
// that for none. Started with those two arguments, it is the reader: readPage serves itself the
// page, scrolls it to the end and prints its peak, which the parent takes from the standard
// output. Separate processes keep the memory left over from one page out of the figure for the
// next.
constexpr int commentCount = 20, repliesEach = 3, mostBreaks = 498;
constexpr double pointsPerStep = 500; // less than the screen: everything comes into sight

QByteArray page(int breaks)
{
    // With 0 breaks the text is "ab" on one line; with 498, a and b stand on the first and last
    // lines with empty ones between them.
    const auto entry = [&](int number) {
        return QJsonObject{{"CommentId", QString::number(number)},
                           {"UserName", "小满"},
                           {"Content", u'a' + QString(breaks, u'\n') + u'b'},
                           {"CommentTime", "/Date(1700000000000+0800)/"}};
    };
    QJsonArray comments;
    for (int number = 0; number < commentCount; ++number) {
        QJsonArray replies;
        // Replies are numbered past the comments, so no id occurs twice: comment 5 has the replies
        // 25, 45 and 65, and the 80 texts together take 0 to 79.
        for (int reply = 1; reply <= repliesEach; ++reply) replies << entry(number + reply * commentCount);
        QJsonObject comment = entry(number);
        comment["ReplyComments"] = replies;
        comments << comment;
    }
    return QJsonDocument(QJsonObject{{"IsSuccess", true}, {"NewsInfoDTOs", comments}}).toJson();
}

// Waits without a time limit, so the answer has to be prepared before a screen asks for it.
void waitFor(const RecordList<CommentRow> *rows)
{
    while (rows->count() < commentCount) QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
}

QQuickItem *allComments(PhoneWindow &phone, QQuickView &)
{
    auto *screen = new CheckAllCommentViewController(News());
    phone.setRoot(screen);
    waitFor(screen->comments());
    return screen->existingItem()->findChild<QQuickItem *>("comment list");
}

// The block as the article scrolls it, but without the web page, beside whose memory little would show.
QQuickItem *articleBlock(PhoneWindow &phone, QQuickView &window)
{
    auto *bar = new InputBoxView({0, 518, 320, 50});
    phone.setRoot(bar);
    auto *block = new ArticleCommentsController(News(), bar);
    block->addComment();
    waitFor(block->comments());
    QQmlComponent component(window.engine());
    component.setData("import QtQuick; Flickable { width: 320; height: 568; clip: true }", {});
    auto *scroll = qobject_cast<QQuickItem *>(component.create());
    // The parent makes the window the owner that deletes the Flickable; the parent item is what
    // makes it visible there.
    scroll->setParent(&window);
    scroll->setParentItem(window.contentItem());
    scroll->setProperty("contentHeight", block->contentHeight());
    QQuickItem *comments = block->item(window.engine());
    comments->setParentItem(scroll->property("contentItem").value<QQuickItem *>());
    // The block gets its full height, and the Flickable shows a part of it at a time.
    comments->setSize({scroll->width(), block->contentHeight()});
    return scroll;
}

// Prints the most that the process held on the way, in MB.
int readPage(const QString &place, int breaks)
{
    platform::Platform platform{QString()};
    if (!platform.listen()) return 1;
    Endpoints::setLocalPorts(platform.port());
    platform.fail("QueryAppNewsCommentsNew", {platform::Failure::Body, 200, page(breaks)}, 1);

    PhoneWindow phone;
    const std::unique_ptr<QQuickView> window(phone.makeView());
    window->show();
    phone.makeKeyAndVisible();
    QQuickItem *scroll = (place == u"article" ? articleBlock : allComments)(phone, *window);
    if (!scroll) return 1;
    double most = 0;
    for (int steps = 0;; ++steps) {
        QCoreApplication::processEvents();
        // processEvents alone does not carry out deferred deletions here; without this line, rows
        // already discarded would pile up and count as memory of the page.
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
        window->grabWindow();
        most = qMax(most, Measure::memory());
        // The end counts only after more steps than breaks: more than 498 for the long page, at
        // least one for the short. A page that was never laid out at its length thus fails instead
        // of giving a small figure. printf returns the number of characters written, so a failed
        // output fails as well.
        if (scroll->property("atYEnd").toBool()) return steps > breaks && std::printf("%f", most) > 0 ? 0 : 1;
        scroll->setProperty("contentY", scroll->property("contentY").toDouble() + pointsPerStep);
    }
}

// Not a number when the page could not be read.
double memoryOf(const QString &place, int breaks)
{
    QProcess reader;
    // The child passes through main too and so gets a temporary home of its own.
    reader.start(QCoreApplication::applicationFilePath(), {place, QString::number(breaks)});
    const bool read =
        reader.waitForFinished(-1) && reader.exitStatus() == QProcess::NormalExit && reader.exitCode() == 0;
    return read ? reader.readAllStandardOutput().toDouble() : qQNaN();
}

bool keepsItsMemory(const char *what, const QString &place)
{
    // If either reader fails, the quotient is not a number.
    return Measure::keeps(what, memoryOf(place, mostBreaks) / memoryOf(place, 0), 1.5);
}

} // namespace

int main(int argc, char **argv)
{
    const QTemporaryDir home;
    qputenv("ZENVORNEWS_HOME", home.path().toUtf8());
    const auto application = Measure::softwareApplication(argc, argv);
    const QStringList arguments = QCoreApplication::arguments();
    // The program's own name is the first of the three.
    if (arguments.size() == 3) return readPage(arguments[1], arguments[2].toInt());

    // Both places are measured before the results are joined, so a failure in the first does not
    // skip the second.
    const bool below =
        keepsItsMemory("memory of 80 texts of 500 lines below an article, against one line", u"article"_s);
    const bool all = keepsItsMemory("the same in all comments", u"all"_s);
    return below && all ? 0 : 1;
}
