#pragma once

#include <QAbstractListModel>
#include <QPointer>
#include <QQmlEngine>
#include <QStringList>
#include <functional>

// A question to the reader: title, message, buttons, and up to two fields to fill in. The newest is answered
// first.
class Alert : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Made in C++")
    Q_PROPERTY(QString title READ title WRITE setTitle NOTIFY textChanged)
    Q_PROPERTY(QString message READ message WRITE setMessage NOTIFY textChanged)
    Q_PROPERTY(QStringList buttons READ buttons CONSTANT)
    Q_PROPERTY(bool sheet READ isSheet CONSTANT)
    Q_PROPERTY(int fieldCount READ fieldCount CONSTANT)
public:
    using Pressed = std::function<void(int button)>;
    struct Field
    {
        QString placeholder;
        bool secure = false;
        QString text;
    };

    // The action is told which button was pressed, unless the context is gone by then.
    static Alert *show(const QString &title, const QString &message, const QStringList &buttons,
                       QObject *context = nullptr, Pressed pressed = {}, const QList<Field> &fields = {});
    // A list of choices from the bottom of the window; the last one cancels.
    static Alert *showSheet(const QString &title, const QStringList &buttons, QObject *context,
                            Pressed pressed);
    // The one that the reader sees now, if any.
    static Alert *current();

    QString title() const { return m_title; }
    void setTitle(const QString &title);
    QString message() const { return m_message; }
    void setMessage(const QString &message);
    QStringList buttons() const { return m_buttons; }
    bool isSheet() const { return m_sheet; }
    int fieldCount() const { return int(m_fields.size()); }

    Q_INVOKABLE QString placeholder(int field) const { return m_fields.value(field).placeholder; }
    Q_INVOKABLE bool isSecure(int field) const { return m_fields.value(field).secure; }
    Q_INVOKABLE QString fieldText(int field) const { return m_fields.value(field).text; }
    Q_INVOKABLE void setFieldText(int field, const QString &text);
    // Closes the alert and tells its owner.
    Q_INVOKABLE void press(int button);
    // Closes it without telling anybody.
    void dismiss();

Q_SIGNALS:
    void textChanged();

private:
    Alert(const QString &title, const QString &message, const QStringList &buttons, QObject *context,
          Pressed pressed);

    QString m_title;
    QString m_message;
    QStringList m_buttons;
    QList<Field> m_fields;
    QPointer<QObject> m_context;
    bool m_hasContext;
    Pressed m_pressed;
    bool m_sheet = false;
};

// Holds the open alerts for the window's alert layer.
class AlertCenter : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Made in C++")
    Q_PROPERTY(Alert *current READ current NOTIFY currentChanged)
public:
    static AlertCenter &instance();

    Alert *current() const { return m_alerts.isEmpty() ? nullptr : m_alerts.last(); }
    void open(Alert *alert);
    void close(Alert *alert);

Q_SIGNALS:
    void currentChanged();

private:
    AlertCenter() { QJSEngine::setObjectOwnership(this, QJSEngine::CppOwnership); }

    QList<Alert *> m_alerts;
};
