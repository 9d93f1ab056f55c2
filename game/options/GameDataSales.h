#pragma once

// Which sales are running, and the largest discount of each. Part of GameData.
struct GameDataSales {
    static bool IsSaleGoing();  // any of them

    // Items that the player owns don't count.
    static bool IsVehicleSaleGoing();
    static bool IsPatternSaleGoing();
    static bool IsDecalSaleGoing();
    static bool IsConsumableKitsSaleGoing();
    static int MaxVehicleDiscount();  // percent; 0 without a sale
    static int MaxPatternDiscount();
    static int MaxDecalDiscount();
    static int MaxConsumableKitsDiscount();

    // The game only knows the bank's offers that are running.
    static bool IsSilverSaleGoing();
    static bool IsGoldSaleGoing();
    static bool IsCurrencySaleGoing();
    static bool IsVipSaleGoing();
};
