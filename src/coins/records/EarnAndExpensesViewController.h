#pragma once

#include "../GMInitParameters.h"
#include "MonthTrades.h"
#include "RecordsRow.h"

#include <core/lists/PullRefreshTableViewController.h>
#include <core/lists/RefreshList.h>
#include <core/state/PresentUser.h>
#include <core/widgets/bar/CustomNav.h>
#include <kit/screens/RecordList.h>

class TitleMenu;

// What the user has earned and spent, month by month. A tap on a month shows its trades, a pull beyond the
// end an earlier month, up to six.
class EarnAndExpensesViewController : public PullRefreshTableViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(CustomNav *nav READ nav CONSTANT)
    Q_PROPERTY(RefreshList *tableView READ tableView CONSTANT)
    Q_PROPERTY(QAbstractItemModel *rows READ rows CONSTANT)
    Q_PROPERTY(QString failure READ failure NOTIFY failureChanged)
public:
    explicit EarnAndExpensesViewController(const GMInitParameters &parameters);

    CustomNav *nav() { return m_nav; }
    RefreshList *tableView() { return &m_tableView; }
    RecordList<RecordsRow> *rows() { return &m_rows; }
    // Why there are no months, once that is known.
    QString failure() const { return m_failure; }

    Q_INVOKABLE void loadFirstMonths();
    Q_INVOKABLE void expandButtonClicked(int section);
    Q_INVOKABLE void LoadedMore() { m_trades.LoadedMore(); }
    Q_INVOKABLE void scrollViewDidScroll(double offset, double beyond) override;
    void navBtnClicked();
    void popToSupperViewController();

    void loadDataBegin();
    void refreshView();
    // Asks for the latest single trades in place of the months. No screen calls it.
    void reloadData();

Q_SIGNALS:
    void failureChanged();

protected:
    void viewDidLoad() override { loadFirstMonths(); }
    void refresh() override { loadDataing(); }
    void releasedBeyondEnd(double offset) override;

private:
    using Months = std::optional<QList<CoinMonth>>; // nothing: the request has failed

    void beginToReloadData();
    void underWaitingSign(const QString &key, const QString &body, int timeout);
    void showMonths(const Months &months);
    void loadDataing();
    void loadDataEnd(const Months &months);
    QString monthsBody(int count) const;
    void request(const QString &key, const QString &body, int timeout,
                 std::function<void(const Months &)> answer);
    void setTableData(const QList<CoinMonth> &months);
    void showRows();

    GMInitParameters m_gmInitParameters;
    PresentUser m_user;
    CustomNav *m_nav;
    TitleMenu *m_menu;
    RefreshList m_tableView;
    MonthTrades m_trades;
    QList<CoinMonth> m_tableData;
    RecordList<RecordsRow> m_rows;
    QString m_failure;
    int m_currentCount = 3; // months asked for
    bool m_noMore = false;
};
