#pragma once

#include <core/doors/AdvertisingDoors.h>

class JsonText;

// Who sees or taps an advertisement.
struct AdReader
{
    static AdReader ofSession();
    bool isPresentUser() const;

    QString userID;
    QString isAnon;      // "true" or "false"
    QString authContent; // the session's credential
};

// One report: a reader has seen an advertisement, or has tapped it.
struct AdActivation
{
    static AdActivation impression(const QString &ADId, const QString &ADType, const AdReader &reader);
    static AdActivation click(const QString &ADId, const QString &ADType, const AdReader &reader,
                              const QString &authorId = u"null"_s);

    // No text that the service needs is absent.
    bool isComplete() const;
    JsonText json() const;

    QString ADId;
    QString activateType; // "0" seen, "1" tapped
    QString appId;
    QString authorId;
    QString ADType;
    AdReader reader;
};
