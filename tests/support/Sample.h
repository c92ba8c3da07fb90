#pragma once

#include "Phone.h"

#include <QQmlComponent>

// Puts a piece of QML on the phone: over its screens, under its toasts and alerts. It can use QtQuick, the
// kit and one further module.
inline QQuickItem *showSample(Phone &phone, const QByteArray &qml, const QVariantMap &properties = {},
                              const QByteArray &module = "News.Core")
{
    QQmlComponent component(phone.view()->engine());
    component.setData("import QtQuick\nimport News.Kit\nimport " + module + "\n" + qml,
                      QUrl("qrc:/Sample.qml"));
    auto *item = qobject_cast<QQuickItem *>(component.createWithInitialProperties(properties));
    if (!item) qFatal("%s", qPrintable(component.errorString()));
    item->setParent(phone.view()->rootObject());
    item->setParentItem(phone.view()->rootObject()->findChild<QQuickItem *>("children"));
    return item;
}
