/*
 * Translates picture names into a glyph name and a colour, both taken from one table.
 */
#include "Pictures.h"

#include <QHash>

namespace {

struct Drawn
{
    const char *glyph;
    const char *color;
};

const Drawn &drawn(const QString &name)
{
    // Built once and never changed afterwards, so the references that drawn() returns stay valid.
    static const QHash<QString, Drawn> pictures{
        {"top-fanhuinew", {"arrow_back_ios_new", "white"}},
        {"gallertDetail-zan", {"thumb_up_off_alt", "white"}},
        {"galleryDetail-zan_hover", {"thumb_up", "#ffd54a"}},
        {"NewsDetail-qun", {"forum", "white"}},
        {"NewsDetail-dot", {"fiber_manual_record", "#ff3b30"}},
        {"gold_earn", {"monetization_on", "#ffc61a"}},
        {"icon-57", {"article", "#3978b3"}},
    };
    static const Drawn unknown{"help_outline", "#9aa0a6"};
    const auto found = pictures.constFind(name);
    // An unknown name is no failure: it leaves a warning in the log and shows a grey question
    // mark, which makes a missing entry easy to notice.
    if (found == pictures.cend()) qWarning("no picture is called %s", qPrintable(name));
    return found == pictures.cend() ? unknown : *found;
}

} // namespace

QString Pictures::glyph(const QString &name) { return QString::fromLatin1(drawn(name).glyph); }

QColor Pictures::color(const QString &name) { return QColor(QLatin1String(drawn(name).color)); }
