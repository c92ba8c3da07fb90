#include "ZVIHTipCell.h"

ZVIHTipCell::ZVIHTipCell(QObject *keeper)
    : ViewController(u"News/Profile/TipCellView.qml"_s, keeper),
      m_table(new GroupedTable({.headerHeight = 0, .detailSize = 12, .bounces = false}, this))
{
    setTitle(u"兴趣设置"_s);
    m_table->addSection({TableRow::link(title(), [this] { Q_EMIT tapped(); })});
}

void ZVIHTipCell::offerReward(bool offered)
{
    m_table->setDetail(title(), offered ? u"设置奖励500金币"_s : QString());
}
