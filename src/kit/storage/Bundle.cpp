/*
 * Answers lookups from a process-wide map of replacements first and from the shipped Info.plist
 * second; that list is read once, at the first lookup, while propertyList reads its file at each
 * call.
 */
#include "Bundle.h"

#include "Files.h"
#include "PropertyList.h"

#include <QFile>
#include <kit/Log.h>
#include <kit/text/Values.h>

namespace {

QVariantMap &replacements()
{
    static QVariantMap map;
    return map;
}

} // namespace

namespace Bundle {

QVariant info(const QString &key)
{
    static const QVariantMap shipped = propertyList(u"Info.plist"_s);
    return replacements().value(key, shipped.value(key));
}

QString infoText(const QString &key) { return Values::text(info(key)); }

QVariantMap propertyList(const QString &name)
{
    const QString path = Files::bundle() + u'/' + name;
    const QVariant list = PropertyList::read(path);
    // A missing file gives an empty map without a word; only one that exists is logged.
    if (list.typeId() != QMetaType::QVariantMap && QFile::exists(path))
        qCWarning(moduleLog, "%s is no readable property list", qPrintable(name));
    return list.toMap();
}

void setInfo(const QString &key, const QVariant &value)
{
    if (value.isValid())
        replacements().insert(key, value);
    else
        replacements().remove(key);
}

} // namespace Bundle
