#pragma once

#include <core/web/screen/WebScreen.h>

// The web page on which the publisher tells more. Back leaves it, however far its links were followed.
class ZVPContentIWebViewController : public WebScreen
{
    Q_OBJECT
public:
    ZVPContentIWebViewController(const QString &urlString, const QColor &color);
};
