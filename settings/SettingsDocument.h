#pragma once

#include "boot/MonoSingleton.h"
#include "boot/Riredara.h"
#include "settings/FirebaseServerManager.h"

// The settings document that has the name of its record, with what the publisher has changed since. Where there is
// none, the record's own defaults:
//
//     const int pies = SettingsDocument<PostTilbaGameSettings>()->numberOfPies;
template <class Record> std::shared_ptr<const Record> SettingsDocument()
{
    static const std::string s_name = FullTypeName<Record>();
    const auto document = Riredara::Firebase ? Riredara::Firebase->Get<Record>(s_name) : nullptr;
    return document ? document : std::make_shared<const Record>();
}
