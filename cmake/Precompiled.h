#pragma once

// The headers that most files need. Each file still includes what it uses: ./test --thorough sees to that.
#include "Prelude.h"

#include <QAbstractListModel>
#include <QColor>
#include <QCoreApplication>
#include <QDateTime>
#include <QDir>
#include <QFile>
#include <QGuiApplication>
#include <QHash>
#include <QImage>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QLoggingCategory>
#include <QObject>
#include <QPointer>
#include <QRegularExpression>
#include <QSet>
#include <QTimer>
#include <QUrl>
#include <QVariant>
#include <functional>
#include <memory>
#include <optional>

#ifdef QT_QUICK_LIB
#include <QQmlEngine>
#include <QQuickItem>
#include <QQuickView>
#endif
