#pragma once

#include <QObject>
#include <QPointer>
#include <QQmlEngine>
#include <QQuickItem>

// Something that owns a QML item and lends it to one host at a time. It can be made, configured and handed
// around long before anybody sees it.
class Viewable : public QObject
{
    Q_OBJECT
    QML_ANONYMOUS
public:
    explicit Viewable(const QString &viewFile, QObject *parent = nullptr);
    ~Viewable() override;

    // The item, made on the first call: the QML file gets this object as its property `controller`.
    QQuickItem *item(QQmlEngine *engine);
    // Has the engine's own thread read the file, so that the item is made at once when it is wanted.
    virtual void readAhead(QQmlEngine *engine) const;
    QQuickItem *existingItem() const { return m_item; }
    // Deletes the item; the host that shows it gets a new one.
    void renewItem();
    bool isHosted() const { return m_host; }

    void hosted(QObject *host) { m_host = host; }
    void unhosted(QObject *host);
    // Deletes this object as soon as its host lets go of the item. Called by its owner only.
    void finish();
    // Takes back a finish() that still waits for the host.
    void keep() { m_finished = false; }

protected:
    bool event(QEvent *event) override;
    // Before the item is made for the first time.
    virtual void itemWanted() {}
    // When it stands.
    virtual void itemMade() {}

private:
    QUrl viewUrl() const { return u"qrc:/qml/"_s + m_viewFile; }

    QString m_viewFile;
    QPointer<QQuickItem> m_item;
    QPointer<QObject> m_host;
    bool m_finished = false;
};

// The place in which a view stands. What the view leaves over of presses and wheel turns ends here.
class ViewHost : public QQuickItem
{
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(Viewable *controller READ controller WRITE setController NOTIFY controllerChanged)
public:
    explicit ViewHost(QQuickItem *parent = nullptr);
    ~ViewHost() override { release(); }

    Viewable *controller() const { return m_controller; }
    void setController(Viewable *controller);
    // The controller's item stands here from now on.
    void show();

Q_SIGNALS:
    void controllerChanged();

protected:
    void componentComplete() override;
    void geometryChange(const QRectF &now, const QRectF &before) override;
    void mousePressEvent(QMouseEvent *event) override { event->accept(); }
    void wheelEvent(QWheelEvent *event) override { event->accept(); }

private:
    void release();

    QPointer<Viewable> m_controller;
    QPointer<QQuickItem> m_item;
};
