#pragma once

#include <core/records/people/Author.h>
#include <kit/screens/ViewController.h>

// The panel above the article's bar: text size, favourite, link, report, and the author once known. It
// decides nothing: every choice is a signal. 320 × 159.
class SettingView : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Made in C++")
    Q_PROPERTY(int textTypeSegment READ textTypeSegment NOTIFY changed)
    Q_PROPERTY(bool collected READ isCollected NOTIFY changed)
    Q_PROPERTY(bool authorKnown READ isAuthorKnown NOTIFY changed)
public:
    SettingView(int textSize, bool collected);

    int textTypeSegment() const { return m_textSize; }
    bool isCollected() const { return m_collected; }
    void setCollected(bool collected);
    bool isAuthorKnown() const { return m_author.has_value(); }

    // Asks who wrote the article; without a clear answer the panel stays as it is.
    void newsGetAuthors(const QString &newsId);
    void showAutorInfoBtn(const Author &author);

    Q_INVOKABLE void segmentChanged(int index);
    Q_INVOKABLE void collectionNewsNew();
    Q_INVOKABLE void coplLinkClick() { Q_EMIT clikedCopyLinkBtn(); }
    Q_INVOKABLE void reportLinkClick() { Q_EMIT report(); }
    Q_INVOKABLE void checkAuthorClick();

Q_SIGNALS:
    void changed();
    void changeFontSize(double pointSize);
    void clickedCollectionBtn();
    void textViewRemoveSettingView();
    void clikedCopyLinkBtn();
    void report();
    void clickedCheckAuthor(const Author &author);

private:
    int m_textSize;
    bool m_collected;
    std::optional<Author> m_author;
};
