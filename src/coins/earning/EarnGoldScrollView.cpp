#include "EarnGoldScrollView.h"

EarnGoldScrollView::EarnGoldScrollView(EarnGoldDelegate delegate) : m_delegate(std::move(delegate)) {}

void EarnGoldScrollView::setZVGoldNewItems(const QStringList &identifiers) { m_newItems = identifiers; }
