/*
 * Routes the list's requests to the screen's virtual getNewData() and loadMoreData(), and cancels
 * the screen's network requests on destruction.
 */
#include "BaseTableViewController.h"

#include <core/service/NetEngine.h>

BaseTableViewController::BaseTableViewController(const QString &viewFile, QObject *parent)
    : ViewController(viewFile, parent), m_tableView({[this] { getNewData(); }, [this] { loadMoreData(); }})
{
}

BaseTableViewController::~BaseTableViewController()
{
    NetEngine::sharedInstance()->cancelRequestInDelegate(this);
}
