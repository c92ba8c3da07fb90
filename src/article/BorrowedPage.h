#pragma once

#include <kit/web/WebPage.h>

// The web page that an article is read in. A list lends its running one, so that articles appear at once; it
// is the reader's for as long as this lives, also when the list goes first, and returns empty.
class BorrowedPage : public QObject
{
    Q_OBJECT
public:
    // The page's parent is its lender. Without a page, one is made.
    explicit BorrowedPage(WebPage *page);
    ~BorrowedPage() override;

    // None once the next article has taken it over.
    WebPage *get() const { return m_page; }

private:
    QPointer<WebPage> m_page;
    QPointer<QObject> m_lender;
};
