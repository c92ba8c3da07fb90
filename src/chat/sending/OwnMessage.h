#pragma once

#include <chat/bubbles/records/SysPresenter.h>

// What the reader has written, as the outbox stores and sends it.
struct OwnMessage
{
    // With a new id and the present time.
    static OwnMessage ofText(const QString &text, const QList<SysPresenter> &mentions = {});

    QString id;
    QString time; // seconds since 1970, with six decimals
    QString text;
    QList<SysPresenter> mentions = {};
    bool isResent = false;
};
