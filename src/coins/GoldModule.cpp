#include "GoldModule.h"

QString &GoldModule::_userBalance()
{
    static QString digits;
    return digits;
}
