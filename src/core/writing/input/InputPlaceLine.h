#pragma once

#include <QObject>
#include <QQmlEngine>
#include <kit/Clock.h>
#include <kit/device/Location.h>
#include <memory>
#include <optional>

// The line above the comment bar that looks for the writer's place and shows it.
class InputPlaceLine : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the comment bar")
    Q_PROPERTY(bool shown READ isShown NOTIFY changed)
    Q_PROPERTY(QString text READ text NOTIFY changed)
public:
    explicit InputPlaceLine(QObject *parent);

    bool isShown() const { return m_shown; }
    QString text() const { return m_text; }
    // Survives the line: what was found last, until the owner clears it or the reader turns the line off.
    const std::optional<Place> &placemark() const { return m_placemark; }
    void setPlacemark(const std::optional<Place> &placemark) { m_placemark = placemark; }

    // Looks for the place, or stops doing so and forgets it.
    void toggle();
    // A request that still runs is stopped; a place that was found stays.
    void hide();

Q_SIGNALS:
    void changed();

private:
    void search();
    void updated();
    void found(const Place &place);
    void fail();
    void show(bool shown, const QString &text);

    std::unique_ptr<Location> m_request;
    ClockTimer m_limit;
    std::optional<Place> m_placemark;
    QString m_text;
    int m_updates = 0;
    bool m_shown = false;
};
