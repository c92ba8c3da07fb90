/*
 * Takes the place of the real share panel and keeps what it is given, so that a test can read it
 * back.
 */
#pragma once

#include <core/doors/SharingDoors.h>

// Notes what a screen asks of its share panel.
struct NotingBox : ShareBox
{
    using ShareBox::ShareBox;
    void show() override { ++shown; }
    void close() override {}
    void setTopHyperlink(const QString &text, const QString &address) override
    {
        // A link given before show() is dropped, so topLink also proves the order of the calls.
        if (shown) topLink = text + address;
    }
    void setNavColor(const QColor &) override {}
    void share(const AppShareObject &record, int) override { records += record; }
    void postToSquare(const QVariantMap &entries) override { posts += entries; }

    int shown = 0;
    QString topLink;
    QList<AppShareObject> records;
    QList<QVariantMap> posts;
};
