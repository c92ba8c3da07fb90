/*
 * Passes addresses to other programs and tells the reader when that fails. open() checks the
 * scheme, then handOver() lets the prepare function rewrite the address and either records it or
 * gives it to the desktop. The schemes, that function, the record and the last toast live in one
 * shared state. The toast shows the address as it came in, not the prepared one.
 */
#include "OutsideApps.h"

#include <QClipboard>
#include <QDesktopServices>
#include <QFile>
#include <QGuiApplication>
#include <QStandardPaths>
#include <QUrl>
#include <kit/dialogs/Hud.h>
#include <kit/network/WebAddress.h>

namespace {

struct State
{
    QStringList schemes{u"http"_s, u"https"_s, u"mailto"_s, u"tel"_s};
    std::function<QString(const QString &)> prepare = [](const QString &address) { return address; };
    QStringList opened;
    bool recording = false;
    QPointer<Hud> toast;
};

State &state()
{
    static State state;
    return state;
}

// The desktop's opener takes any address, and tells nobody when it finds no program for it.
bool handOver(const QString &address)
{
    const QString prepared = state().prepare(address);
    const QUrl place(prepared);
    // Comes before the search for a program, so that recording gives the same answer whatever the
    // desktop has installed.
    if (state().recording) {
        state().opened.append(prepared);
        return true;
    }
    if (!WebAddress::isWeb(place) && !OutsideApps::hasProgram(place.scheme())) return false;
    // Qt has read it. Another app of the factory would run this one's compiled QML.
    qunsetenv("QML_DISK_CACHE_PATH");
    return QDesktopServices::openUrl(place);
}

QString withoutProgram(const QString &address)
{
    const QUrl place(address);
    // The path is what follows the scheme: tel:123 gives 123, and a mailto address loses its
    // subject and the rest of its query.
    if (place.scheme() == u"tel") return u"没有可以拨打电话的应用\n"_s + place.path();
    if (place.scheme() == u"mailto") return u"没有可以发送邮件的应用\n"_s + place.path().simplified();
    return u"没有可以打开此地址的应用\n"_s + address.simplified();
}

// Stays long enough to note a number.
void sayNotOpened(const QString &address)
{
    constexpr int longestText = 160, time = 4'000;
    const QString text = withoutProgram(address);
    // The earlier toast makes way for the new one; the pointer is null once its Hud is deleted.
    if (state().toast) state().toast->hide();
    state().toast = Hud::show({text.size() > longestText ? text.left(longestText) + u'…' : text});
    state().toast->hideAfter(time);
}

} // namespace

namespace OutsideApps {

bool canOpen(const QString &address) { return state().schemes.contains(QUrl(address).scheme()); }

bool open(const QString &address, const QString &furtherScheme)
{
    // An empty further scheme must not count, or an address without a scheme would match it.
    const bool isFurther = !furtherScheme.isEmpty() && QUrl(address).scheme() == furtherScheme;
    const bool isOpened = (canOpen(address) || isFurther) && handOver(address);
    if (!isOpened) sayNotOpened(address);
    return isOpened;
}

bool install(const QString &address)
{
    const QString installScheme = u"itms-services"_s;
    if (WebAddress::isWeb(address) || QUrl(address).scheme() == installScheme)
        return open(address, installScheme);
    sayNotOpened(address);
    return false;
}

// The desktop lists the programs for each scheme in these files.
bool hasProgram(const QString &scheme)
{
    // For tel this is x-scheme-handler/tel= and the closing sign keeps longer schemes with the
    // same beginning from matching.
    const QByteArray entry = "x-scheme-handler/" + scheme.toLatin1() + '=';
    const QStringList lists =
        QStandardPaths::locateAll(QStandardPaths::ApplicationsLocation, u"mimeinfo.cache"_s) +
        QStandardPaths::locateAll(QStandardPaths::ConfigLocation, u"mimeapps.list"_s);
    for (const QString &path : lists) {
        QFile list(path);
        // The line break put in front lets the first line match too, while an entry must still
        // begin its line. Lists that cannot be opened are passed over.
        if (list.open(QIODevice::ReadOnly) && ('\n' + list.readAll()).contains('\n' + entry)) return true;
    }
    return false;
}

void prepareAddressesBy(std::function<QString(const QString &)> prepare)
{
    state().prepare = std::move(prepare);
}

// QUrl gives schemes in lower case, and canOpen() compares them exactly.
void allowScheme(const QString &scheme) { state().schemes.append(scheme.toLower()); }

void copyText(const QString &text) { QGuiApplication::clipboard()->setText(text); }

void recordOnly(bool recording)
{
    // Switching on or off also empties the record.
    state().recording = recording;
    state().opened.clear();
}

QStringList opened() { return state().opened; }

} // namespace OutsideApps
