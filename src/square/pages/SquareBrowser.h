#pragma once

#include <core/state/PresentUser.h>
#include <core/web/bridges/PageSharePanel.h>
#include <core/web/screen/WebScreen.h>

// The square's browser for one address. It follows the commands of the red envelopes' pages and gives the
// wallet's host the credential. Back leaves it at once, unless it began at the wallet's list: that is its
// home.
class SquareBrowser : public WebScreen
{
    Q_OBJECT
public:
    QString url() const { return m_url; }

protected:
    // The bar's arrow and words follow its colour.
    SquareBrowser(const QString &url, const QString &titleName, const QColor &navColor);

    virtual void shareBtnClickedWithTag(int tag);

private:
    // The way back.
    void popChatViewController();
    void onCommodityDoShare(const AppShareObject &envelope);

    QString m_url;
    PageSharePanel m_sharePanel;
    AppShareObject m_shareObject;
};

// For the links of posts, in the square's colour.
class HDSquareBrowserViewController : public SquareBrowser
{
public:
    HDSquareBrowserViewController(const QString &url, const QString &titleName);
};

// For the wallet of the personal page, in its colour. It closes when another user comes.
class HPSquareBrowserViewController : public SquareBrowser
{
public:
    HPSquareBrowserViewController(const QString &url, const QString &titleName, const QColor &navColor);

protected:
    void shareBtnClickedWithTag(int tag) override;

private:
    PresentUser m_user{[this] { leave(false); }};
};
