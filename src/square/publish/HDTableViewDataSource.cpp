/*
 * Keeps the full list of topics and the text searched for, and rebuilds the rows whenever either
 * changes, so new items are filtered by a running search.
 */
#include "HDTableViewDataSource.h"

namespace {

QString withoutCaseAndAccents(const QString &text)
{
    // Form D splits "é" into "e" and a combining mark, which is then removed: "É" and "e" compare
    // as equal.
    return text.normalized(QString::NormalizationForm_D).toCaseFolded().removeIf([](QChar letter) {
        return letter.category() == QChar::Mark_NonSpacing;
    });
}

} // namespace

void HDTableViewDataSource::setItems(const QList<HDHotTopic> &items)
{
    m_items = items;
    showItems();
}

void HDTableViewDataSource::search(const QString &text)
{
    m_searched = withoutCaseAndAccents(text);
    showItems();
}

void HDTableViewDataSource::showItems()
{
    QList<TopicRow> displayItems;
    for (const HDHotTopic &item : std::as_const(m_items))
        if (withoutCaseAndAccents(item.topic).contains(m_searched)) displayItems.append({item.topic});
    replace(displayItems);
}
