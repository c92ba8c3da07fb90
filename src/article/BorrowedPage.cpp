/*
 * Takes a web page by becoming its parent, and hands it back emptied on destruction.
 */
#include "BorrowedPage.h"

BorrowedPage::BorrowedPage(WebPage *page) : m_page(page ? page : new WebPage), m_lender(m_page->parent())
{
    // The article before may still be sliding away.
    if (auto *before = qobject_cast<BorrowedPage *>(m_lender)) {
        // Lenders are passed along, so that the page returns to the list.
        m_lender = before->m_lender;
        before->m_page = nullptr;
        m_page->makeRoom();
    }
    m_page->setParent(this);
}

BorrowedPage::~BorrowedPage()
{
    if (!m_page || !m_lender) return;
    m_page->makeRoom();
    m_page->setParent(m_lender);
}
