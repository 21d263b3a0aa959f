/*
 * Rolls a count upward from the lower end of the drop range and builds the slot from it, which
 * stays empty without base data.
 */
namespace Tamberlyn.Game;

static class DropSlots
{
    extension(DropData drop)
    {
        /// <summary>Creates a slot with a random count.</summary>
        public Slot GetSlotData() => drop.CreateSlot(drop.dropRange.X + Random.Shared.Next(drop.CountChoices));

        public Slot GetSlotData(SeededRandom random) => drop.CreateSlot(drop.dropRange.X + random.Next(drop.CountChoices));

        // Both ends count: 2 to 5 gives 4 choices, and a reversed range gives 1.
        int CountChoices => Math.Max(drop.dropRange.Y - drop.dropRange.X, 0) + 1;

        Slot CreateSlot(int count) => drop.baseData is null ? new Slot() : SlotProvider.Create(drop.baseData, count);
    }
}
