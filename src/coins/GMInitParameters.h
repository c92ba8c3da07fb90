#pragma once

#include <QStringList>
#include <QVariant>

// What the host of the coin screens hands over. They ask the session itself whose coins they show.
struct GMInitParameters
{
    GMInitParameters() = default;
    // Anything but a map leaves all empty, and so does a value of the wrong kind.
    explicit GMInitParameters(const QVariant &dictionary);

    // For the log: without the credential.
    QString description() const;

    QString userID;
    QString httpAuthHeader;
    QString userName;
    QString headImageURL;
    QString faceStyle;
    bool animated = false; // whether the module's screens slide in
    QString btImageName;   // a picture for the main buttons of the cash-out
    QString diceImageName;
    QString ZVLoginFaceStyle;   // "YES": the login screens wear the host's own face
    QStringList ZVGoldNewItems; // the tasks that are to be marked as new
};
