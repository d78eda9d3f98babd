#pragma once

// What the game pays out. The numbers stand in the tables.
enum class RewardType { None, Coin, Gem, Ticket, Product, CollectionCard, SpinWheel, BookOfTreasureToken, Sticker, StickerPoint };
