#pragma once

#include <core/web/screen/WebScreen.h>

// The platform's pages on which people prove who they are, with a bar of their own at the bottom.
class CertificationPage : public WebScreen
{
    Q_OBJECT
public:
    CertificationPage(const QString &soruceURL, const QColor &color);

    // The certification page of a user.
    static QString addressFor(const QString &userId);
};
