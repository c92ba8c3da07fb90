/*
 * Cuts the fragment off before it looks for the "?", so "p?a=1#x?b=2" yields only a=1; a key
 * without "=" gets an empty text.
 */
#include "ParamDic.h"

#include <QStringList>

QHash<QString, QString> paramDic(const QString &address)
{
    const QString withoutFragment = address.section(u'#', 0, 0);
    const qsizetype mark = withoutFragment.indexOf(u'?');
    if (mark < 0) return {};
    QHash<QString, QString> values;
    for (const QString &item : withoutFragment.sliced(mark + 1).split(u'&')) {
        const QStringList parts = item.split(u'=');
        values.insert(parts[0], parts.size() == 3 ? parts[1] + u'=' + parts[2] : parts.value(1, u""_s));
    }
    return values;
}
