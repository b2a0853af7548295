#pragma once

#include "engine/storage/StoredSettings.h"
#include "savedata/SaveDataManager.h"
#include "tests/Complaints.h"
#include "tests/TempFolder.h"

#include <gtest/gtest.h>

#include <memory>

// A program with save data that a test can end and start again.
class SavedGame : public testing::Test {
protected:
    // What the program brings along at each start.
    virtual SaveDataManager::Setup Brings() { return {}; }

    void SetUp() override { Start(); }

    // Starts with what was flushed before.
    void Start()
    {
        store.Load();
        manager = new SaveDataManager(store, "1.4.157");
        manager->Initialise(Brings());
    }

    void SaveAndStartAgain()
    {
        manager->Save(false);
        Start();
    }

private:
    TempFolder m_folder;

protected:
    Complaints complaints;
    StoredSettings store{m_folder / "settings.json"};
    Keep<SaveDataManager> manager;
};
