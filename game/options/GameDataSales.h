#pragma once

// Which sales are running, and the largest discount of each. Part of GameData.
struct GameDataSales {
    static bool IsSaleGoing();  // any of them

    // What the player owns doesn't count.
    static bool IsVehicleSaleGoing();
    static bool IsPatternSaleGoing();
    static bool IsDecalSaleGoing();
    static bool IsConsumableKitsSaleGoing();
    static int MaxVehicleDiscount();  // percent; 0 without a sale
    static int MaxPatternDiscount();
    static int MaxDecalDiscount();
    static int MaxConsumableKitsDiscount();

    // Of the bank's offers the game knows only those that run.
    static bool IsSilverSaleGoing();
    static bool IsGoldSaleGoing();
    static bool IsCurrencySaleGoing();
    static bool IsVipSaleGoing();
};
