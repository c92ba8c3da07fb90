#pragma once

#include "FormSession.h"
#include "HFPhotoUpLoadWithWatermark.h"
#include "WayOutArrow.h"

#include <core/doors/ProfileDoors.h>
#include <core/web/screen/WebScreen.h>

struct BSAPIResponse;

// The platform's form for contributions. By its links the page closes the screen, and asks for pictures,
// which are uploaded here and handed back to its script. No other page is served.
class ContentManagerViewController : public WebScreen, public HFPhotoUpLoadWithWatermarkDelegate
{
    Q_OBJECT
public:
    // `fid` is the column from which it was opened, if any.
    explicit ContentManagerViewController(ContributionLevel level, const QString &titleName = {},
                                          const QString &fid = {});

    // The script by which the page learns of a picture.
    static QString handBack(const QString &url, const QString &name, const QSize &size);
    void photoUpLoadFinishWithUrl(const QString &url, const QString &name, const QSize &size) override;

protected:
    void viewWillAppear() override;
    void viewDidDisappear() override;

private:
    QList<AddressRule> bridge();
    void askForLogin();
    void showContentManagerWebView();
    void getAppOwnerTypeCallback(const BSAPIResponse &response);
    void loadHtmlDataForWebViewWithOrgId(const QString &orgId);
    void webViewDidFinishLoad(const QString &address);
    void webViewDidNotLoad(const LoadEnd &end);
    void offerWayOut();
    void askForPictures(HFPhotoUpLoadWithWatermark::Source source, int most);
    void closeByLevel();
    void closeInBar();

    ContributionLevel m_level;
    QString m_fid;
    FormSession m_formSession;
    WayOutArrow *m_wayOut = new WayOutArrow(this);
    bool m_isEmpty = true;  // no page stands here that answers
    bool m_hasForm = false; // once it has come, unless something else has taken its place
};
