#include "OutsideApps.h"

#include <QClipboard>
#include <QDesktopServices>
#include <QGuiApplication>
#include <QUrl>

namespace {

struct State
{
    QStringList schemes{u"http"_s, u"https"_s, u"mailto"_s, u"tel"_s};
    QStringList opened;
    bool recording = false;
};

State &state()
{
    static State state;
    return state;
}

} // namespace

namespace OutsideApps {

bool canOpen(const QString &address) { return state().schemes.contains(QUrl(address).scheme()); }

bool open(const QString &address, const QString &furtherScheme)
{
    const bool isFurther = !furtherScheme.isEmpty() && QUrl(address).scheme() == furtherScheme;
    if (!canOpen(address) && !isFurther) return false;
    if (!state().recording) return QDesktopServices::openUrl(QUrl(address));
    state().opened.append(address);
    return true;
}

void allowScheme(const QString &scheme) { state().schemes.append(scheme.toLower()); }

void copyText(const QString &text) { QGuiApplication::clipboard()->setText(text); }

void recordOnly()
{
    state().recording = true;
    state().opened.clear();
}

QStringList opened() { return state().opened; }

} // namespace OutsideApps
