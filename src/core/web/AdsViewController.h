#pragma once

#include <core/web/screen/WebScreen.h>

// A web page with a bar below it: back, forward, done.
class AdsViewController : public WebScreen
{
    Q_OBJECT
public:
    explicit AdsViewController(QObject *parent = nullptr) : WebScreen({}, parent)
    {
        describe({WebBar::Bottom});
    }

    void setSoruceUrl(const QString &address) { m_soruceUrl = address; }

protected:
    void viewWillAppear() override { load({m_soruceUrl}); }

private:
    QString m_soruceUrl;
};
