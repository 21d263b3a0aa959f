namespace Tamberlyn.Game;

/// <summary>In a <see cref="PlayerSave"/>, where the things lay that the player has lost by dying. They are only compared with what is picked up, and never become items.</summary>
[Serializable]
public sealed class LostItemsSave
{
    public DeathSave[] deaths = [];

    /// <summary>For each quickbar slot, 0, or what picking up has put there: 1 + the index of the death that had cost it, or 1 + the number of deaths.</summary>
    public byte[] pickedUp = [];

    /// <summary>A copy with the right number of entries, whatever another machine has sent.</summary>
    public LostItemsSave ToStored()
    {
        var stored = new LostItemsSave { deaths = [.. (deaths ?? []).OfType<DeathSave>().Take(DeathSave.MaxCount).Select(static death => death.Copy())], pickedUp = [.. pickedUp ?? []] };
        Array.Resize(ref stored.pickedUp, QuickBar.SlotCount);
        return stored;
    }
}
