#pragma once

#include "game/cosmetics/CosmeticManager.h"
#include "game/records/GameDocuments.h"

// What the teacher and the children wear, and what the classroom is furnished with. The teacher's outfits are also
// earned by progress: first those of the teacher that the player chose at the beginning, then the other's.
//
// What is worn by whom stands in the BucketGameplay, under "TEACHERmale", "TEACHERfemale", "STUDENT", or the name of
// the place in the classroom.
class LectovaCosmeticManager : public CosmeticManager {
public:
    using CosmeticCategory = ::CosmeticCategory;
    static constexpr const char* DEFAULT_SKIN = "default";
    static constexpr const char* CHRISTMAS_TEACHER_CLIENT_ID = "christmas-teacher";
    static constexpr const char* CHRISTMAS_STUDENT_CLIENT_ID = "christmas-student";

    static LectovaCosmeticManager* Instance() { return GetTypedInstance<LectovaCosmeticManager>(); }

    static constexpr const char* STUDENT_KEY = "STUDENT";
    // Under which the outfit of the teacher of this gender is saved.
    static std::string TeacherKey(const std::string& gender) { return "TEACHER" + gender; }

    std::vector<LectovaCosmeticData>& GetStudentCosmeticDatas() { return m_studentCosmeticDatas; }
    std::vector<LectovaTeacherCosmeticData>& GetTeacherCosmeticDatas() { return m_teacherCosmeticDatas; }
    std::vector<LectovaClassroomCosmeticData>& GetClassroomCosmeticDatas() { return m_classroomCosmeticDatas; }
    using Shelf = std::vector<const LectovaCosmeticData*>;
    Shelf GetAllCosmeticShopCosmetics() const;

    // What the shop sells of a category, to the teacher of today.
    static const std::vector<ShopSettings::CosmeticOrderData>& ItemsOf(const ShopSettings& shop,
                                                                       CosmeticCategory category);
    // The same, in the order of the shop, and then what the player has though it is sold no longer.
    Shelf ShelfOf(CosmeticCategory category) const;
    // Null if this version has none of that id in the category.
    const LectovaCosmeticData* Find(CosmeticCategory category, const std::string& clientID) const;
    const std::string& PictureOf(const InventoryItemData& item) const override; // an outfit on the teacher of today
    bool IsOwned(const std::string& clientID) const;
    bool IsWorn(const LectovaCosmeticData& cosmetic) const;
    // Null if only another version has it, and for the classroom, which has several.
    const LectovaCosmeticData* FindWorn(CosmeticCategory category) const;

    // Earned.
    void UnlockCosmeticWithClientID(const std::string& clientID, bool equip) override;
    // Bought, or given.
    void UnlockCosmeticWithClientID(CosmeticCategory category, const std::string& clientID, bool equip);
    void UnlockDefaultTeacherAndStudentCosmetics();

    bool IsClientIDValid(const std::string& clientID) const override;
    bool IsPurchasableOrNull(const std::string& clientID) const override;
    bool IsCosmeticValidForGender(const std::string& clientID, const std::string& gender) const;
    // The gender whose teacher can wear it stays empty if none is known.
    bool IsCosmeticForOppositeGender(const std::string& clientID, std::string& gender) const;
    bool CanAffordAnyCosmeticForCategory(CosmeticCategory category) const; // the classroom never says so
    std::string GetEquippedClassroomCosmeticID(ClassroomCosmeticType type) const; // empty if there is none

    static std::vector<std::string> GetCosmeticUnlockOrderForGender();
    void UpdateCosmeticsUnlockOrder();
    void SetUpCosmetics() { UpdateCosmeticsUnlockOrder(); }

    void OnDestroyed() override;

private:
    using Items = std::vector<ShopSettings::CosmeticOrderData>;

    void Init() override;
    void LoadCosmetics() override;
    void GameSettingsReceived() override;
    void HandleUpgradeCheck();
    void Wear(CosmeticCategory category, const std::string& clientID);
    void HandleSkippedRewardVideoItems(const Items& items);
    void OnCharacterSelectConfirmed(TeacherType, bool) { UpdateCosmeticsUnlockOrder(); }
    void OnItemEquipped(const std::string& clientID, const std::string& inventoryID);
    void OnItemUnlocked(const std::string& clientID, const std::string& inventoryID);
    void OnItemSkipped(const std::string&, const std::string&) { UpdateCosmeticsUnlockOrder(); }

    std::vector<LectovaCosmeticData> m_studentCosmeticDatas;
    std::vector<LectovaTeacherCosmeticData> m_teacherCosmeticDatas;
    std::vector<LectovaClassroomCosmeticData> m_classroomCosmeticDatas;

    ShopSettings m_originalShop; // as it came with the game

    BOOST_DESCRIBE_CLASS(LectovaCosmeticManager, (CosmeticManager), (), (),
                         (m_studentCosmeticDatas, m_teacherCosmeticDatas, m_classroomCosmeticDatas))
};
