#pragma once

#include "WireText.h"

#include <QVariantMap>

// Something that the behaviour service is told.
struct SMEn
{
    virtual ~SMEn() = default;
    virtual QString jsonString() const = 0;
};

// A record of texts. It names them in `static Fields fields()`, in the order in which they are sent.
template <typename Record>
struct SMEnTable : SMEn
{
    struct Field
    {
        const char *key; // none: the field is stored, but not sent
        const char *attribute;
        QString Record::*value;
    };
    using Fields = QList<Field>;

    QString jsonString() const override
    {
        QStringList members;
        for (const Field &field : Record::fields())
            if (field.key) members += WireText::member(QLatin1StringView(field.key), record().*field.value);
        return WireText::object(members);
    }

    // As the store keeps it, and back.
    QVariantMap attributes() const
    {
        QVariantMap attributes;
        for (const Field &field : Record::fields())
            if (const QString &value = record().*field.value; !value.isNull())
                attributes.insert(QString::fromLatin1(field.attribute), value);
        return attributes;
    }
    static Record from(const QVariantMap &attributes)
    {
        Record record;
        for (const Field &field : Record::fields())
            record.*field.value = attributes.value(QString::fromLatin1(field.attribute)).toString();
        return record;
    }

private:
    const Record &record() const { return static_cast<const Record &>(*this); }
};

// Records that travel together, under these names.
template <typename Record, const WireText::ListNames &names>
struct SMEnList
{
    QString jsonString() const
    {
        QStringList texts;
        for (const Record &record : records) texts += record.jsonString();
        return WireText::envelope(names, texts);
    }
    QString jsonString_Gzip_Base64() const { return WireText::packed(names, jsonString()); }

    QList<Record> records;
};
