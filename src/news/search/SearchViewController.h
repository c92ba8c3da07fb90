#pragma once

#include <news/pages/NewsListPage.h>

struct BSAPIResponse;

// Finds news by words or by a tag.
class SearchViewController : public NewsListPage
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(QString content READ content NOTIFY contentChanged)
public:
    enum Level { Root = 0, Pushed = 2 };

    explicit SearchViewController(QObject *parent = nullptr);

    // Pushed by another screen, the back button returns to that one; otherwise it leads home.
    void setLevel(Level level) { m_level = level; }
    // Puts the tag into the search field and looks for it. Does nothing for an empty one.
    void autoSearchWithContent(const QString &tag);

    // What the rows were found for.
    QString content() const { return m_content; }
    Q_INVOKABLE void search(const QString &words);
    Q_INVOKABLE void back();

Q_SIGNALS:
    void contentChanged();

protected:
    const QList<News> &items() const override { return m_found; }
    ReadingCaller caller() const override { return ReadingCallers::search; }
    void viewWillAppear() override;
    void getNewData() override { ask(1); }
    void loadMoreData() override { ask(m_page + 1); }

private:
    void ask(int page);
    void arrived(const BSAPIResponse &response, int page);

    Level m_level = Root;
    QString m_content;
    QList<News> m_found;
    int m_page = 0;
};
