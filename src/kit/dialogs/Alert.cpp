/*
 * Opens questions and takes them away when they are answered or dismissed. show() and showSheet()
 * put a new alert at the end of the centre's list, where the last entry is the current one.
 * press() and dismiss() both lead to AlertCenter::close(), which removes the alert and has it
 * deleted later.
 */
#include "Alert.h"

Alert::Alert(const QString &title, const QString &message, const QStringList &buttons, QObject *context,
             Pressed pressed)
    : m_title(title), m_message(message), m_buttons(buttons), m_context(context), m_hasContext(context),
      m_pressed(std::move(pressed))
{
    // Keeps the QML engine from collecting an object that C++ deletes.
    QJSEngine::setObjectOwnership(this, QJSEngine::CppOwnership);
}

Alert *Alert::show(const QString &title, const QString &message, const QStringList &buttons, QObject *context,
                   Pressed pressed, const QList<Field> &fields)
{
    auto *alert = new Alert(title, message, buttons, context, std::move(pressed));
    alert->m_fields = fields;
    // Comes after the fields are set, for QML may read their constant count as soon as
    // currentChanged goes out.
    AlertCenter::instance().open(alert);
    return alert;
}

Alert *Alert::showSheet(const QString &title, const QStringList &buttons, QObject *context, Pressed pressed)
{
    auto *alert = new Alert(title, {}, buttons, context, std::move(pressed));
    alert->m_sheet = true;
    AlertCenter::instance().open(alert);
    return alert;
}

Alert *Alert::current() { return AlertCenter::instance().current(); }

void Alert::setTitle(const QString &title)
{
    if (std::exchange(m_title, title) != title) Q_EMIT textChanged();
}

void Alert::setMessage(const QString &message)
{
    if (std::exchange(m_message, message) != message) Q_EMIT textChanged();
}

void Alert::setFieldText(int field, const QString &text)
{
    if (field >= 0 && field < m_fields.size()) m_fields[field].text = text;
}

void Alert::press(int button)
{
    AlertCenter::instance().close(this);
    // Runs after closing, so current() no longer gives this alert to the action. The exchange lets
    // the action run once at most, and an alert made without a context still runs it.
    if (m_pressed && (!m_hasContext || m_context)) std::exchange(m_pressed, {})(button);
}

void Alert::dismiss() { AlertCenter::instance().close(this); }

AlertCenter &AlertCenter::instance()
{
    static AlertCenter center;
    return center;
}

void AlertCenter::open(Alert *alert)
{
    m_alerts.append(alert);
    Q_EMIT currentChanged();
}

void AlertCenter::close(Alert *alert)
{
    // Closing twice neither signals nor deletes twice.
    if (!m_alerts.removeOne(alert)) return;
    Q_EMIT currentChanged();
    alert->deleteLater();
}
