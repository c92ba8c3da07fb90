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
    if (!value.canConvert<QString>() && value.canConvert<QVariantList>())
        return QStringLiteral("%1 records").arg(value.toList().size());
    return value.toString();
}

} // namespace

QString recordDescription(const QMetaObject &type, const void *record)
{
    QString lines = QStringLiteral("{\n");
    for (int index = 0; index < type.propertyCount(); ++index) {
        const QMetaProperty field = type.property(index);
        lines += QStringLiteral("    ") + QString::fromLatin1(field.name()) + QStringLiteral(" = ") +
                 shown(field.readOnGadget(record)) + u'\n';
    }
    return lines + u'}';
}
