#pragma once

#include "OnePerStart.h"

#include <kit/storage/ObjectStore.h>

// The entities of the records that wait. Their attributes are those of the records' tables.
inline constexpr QLatin1StringView CDEnException{"CDEnException"}; // a user record with "errorMsg"
inline constexpr QLatin1StringView CDEnUserInfo{"CDEnUserInfo"};   // a login
inline constexpr QLatin1StringView CDEnAppInfo{"CDEnAppInfo"};     // owned by its login
inline constexpr QLatin1StringView CDEnLocation{"CDEnLocation"};
inline constexpr QLatin1StringView CDEnBehaviourOperate{"CDEnBehaviourOperate"};

// Keeps behaviour records until they have arrived. The file is opened when it is first needed, and saved at
// the app's end too.
class SMCoreDataUtil : public OnePerStart<SMCoreDataUtil>
{
public:
    ObjectStore &managedObjectContext();
    bool saveContext() { return !m_store || m_store->save(); }
    static QString applicationDocumentsDirectory();

private:
    std::unique_ptr<ObjectStore> m_store;
};

inline ObjectStore &behaviourStore() { return SMCoreDataUtil::shareInstance().managedObjectContext(); }
