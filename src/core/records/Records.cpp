/*
 * Writes a record as text by walking its meta-object's properties, so a new Q_PROPERTY shows up
 * without a change here.
 */
#include "Records.h"

#include <QJsonDocument>
#include <QMetaProperty>

namespace {

QString shown(const QVariant &value)
{
    if (value.typeId() == QMetaType::QJsonObject)
        return QString::fromUtf8(QJsonDocument(value.toJsonObject()).toJson());
    if (value.typeId() == QMetaType::QJsonArray)
        return QString::fromUtf8(QJsonDocument(value.toJsonArray()).toJson());
    // A list without a text form of its own is given by its size: five elements show as "5
    // records".
    if (!value.canConvert<QString>() && value.canConvert<QVariantList>())
        return u"%1 records"_s.arg(value.toList().size());
    return value.toString();
}

} // namespace

// The pointer is untyped, so the caller must pair it with the meta-object of its own type.
QString recordDescription(const QMetaObject &type, const void *record)
{
    QString lines = u"{\n"_s;
    for (int index = 0; index < type.propertyCount(); ++index) {
        const QMetaProperty field = type.property(index);
        lines += u"    "_s + QString::fromLatin1(field.name()) + u" = "_s +
                 shown(field.readOnGadget(record)) + u'\n';
    }
    return lines + u'}';
}
