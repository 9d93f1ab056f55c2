#pragma once

#include <string>

#include "engine/objects/Tracked.h"
#include "game/foundation/tools/Json.h"
#include "game/vehicles/consumables/IEIcon.h"
#include "rules/BonusType.h"
#include "rules/CatalogueTypes.h"

class VehicleController;

// A temporary or permanent change of one of a vehicle's values.
class VehicleEffect {
public:
    using ParameterType = ::ParameterType;
    using ModifierType = ::ModifierType;
    using PowerParameterType = ::PowerParameterType;

    VehicleEffect() = default;
    // An id of 0 or less is replaced by a new one.
    VehicleEffect(int id, ParameterType type, ModifierType modType, float modValue, float duration, double startTime, BonusType source,
                  IEIcon icon, int consumableId);
    VehicleEffect(const Json& dict, BonusType source, int consumableId);  // from the catalogue; VehicleController::ApplyEffect sets its id

    int Id() const { return id; }
    ParameterType Type() const { return type; }
    ModifierType ModType() const { return modType; }
    float ModValue() const { return modifierValue; }
    BonusType Source() const { return source; }
    IEIcon Icon() const { return icon; }
    std::string IconName() const;
    int ConsumableId() const { return consumableId; }
    int UI_Id() const;  // the same for effects that share a cell of the effects panel

    // On the room server's clock, in seconds.
    double StartTime() const { return startTime; }
    double EndTime() const { return endTime; }
    void SetEndTime(double value) { endTime = value; }
    float Duration() const { return duration; }
    void Duration(float value);
    float Remain() const;
    bool MustBeReturned() const { return duration > 0; }  // its change is undone at its end

    // Both undo the change if `inverted`. GetAffectedValue remembers `value` for that, so to ask what an effect would do, use a copy.
    float GetAffectedValue(float value, bool inverted);
    void ApplyToVehicle(const Ref<VehicleController>& vehicle, bool inverted);

    std::string BonusString() const;  // "Armour: +25%"
    std::string ToString() const;

    static void Init() { currentId = 0; }  // when a battle begins
    static int GetNewId() { return ++currentId; }
    static void NoteId(int id);  // later ids will be different: bots take their effects along to a new master
    static const char* GetSignString(float value) { return value < 0 ? "-" : "+"; }
    static ParameterType ConvertToParameterType(PowerParameterType power);

    // Spare: nothing calls these.
    void SetId(int value) { id = value; }
    void SetSource(BonusType value) { source = value; }
    void StartTime(double value);
    bool operator<(const VehicleEffect& other) const { return endTime < other.endTime; }

private:
    float AffectedArmor(VehicleController& vehicle, bool inverted);

    float duration = 0;
    BonusType source = BonusType::None;
    IEIcon icon = IEIcon::None;
    float modifierValue = 0;
    ModifierType modType = ModifierType::Sum;
    ParameterType type = ParameterType::None;
    int consumableId = 0;
    int id = 0;
    std::string iconName;  // of its consumable
    double startTime = 0, endTime = 0;
    float storedValue = 0;  // what a product or a fixed value replaced

    static inline int currentId = 0;
};
