namespace Tamberlyn.Game;

/// <summary>
/// Returns what the player has lost by dying to the slots in which it lay, however many deaths there were meanwhile. Where two deaths claim one quickbar
/// slot, the earlier one wins: the player had only begun to collect things again by the later one.
/// </summary>
sealed class LostItemSlots(QuickBar quickBar, Equipment equipment, Inventory inventory)
{
    /// <summary>How far from the place of a death its drops may lie horizontally, in blocks. The master has a guest's position with a delay.</summary>
    const float MaxDistance = 8;

    readonly Inventory[] containers = [quickBar, equipment, inventory];

    /// <summary>Oldest first. Emptied ones stay until the next death, because <see cref="pickedUp"/> refers to them by index.</summary>
    readonly List<DeathSave> deaths = [];

    /// <summary>Entries of <see cref="deaths"/> whose drops the player has touched.</summary>
    readonly HashSet<InventorySave> touched = [];

    /// <summary>The stacks that picking up has put into the quickbar, with the index of their death; the number of deaths for what no death had cost.</summary>
    readonly (Slot? Stack, int Death)[] pickedUp = new (Slot?, int)[QuickBar.SlotCount];

    /// <summary>Call it before the containers are emptied.</summary>
    public void RememberDeath(Vector3 position)
    {
        deaths.RemoveAll(static death => Array.TrueForAll(death.slots, static entry => entry is null));
        if (deaths.Count == DeathSave.MaxCount)
            deaths.RemoveAt(0);
        deaths.Add(new() { position = position, slots = [.. containers.SelectMany(static container => container.Save()).Select(static entry => entry.IsEmpty ? null : entry)] });
        Array.Clear(pickedUp);
    }

    /// <summary>Call it before a drop is picked up. Only what was touched returns to its slot, not an equal stack from elsewhere.</summary>
    public void Touch(DropEntity drop)
    {
        if (drop is { IsFromDeath: true, drop: { } stack } && Find(stack, (death, entry) => !touched.Contains(entry) && IsNear(death.position, drop.Location)) is var (death, index))
            touched.Add(deaths[death].slots[index]!);
    }

    /// <summary>Puts a stack where it lay at a death. Returns false if no death had cost it, or its place is taken.</summary>
    public bool TryReturn(Slot stack)
    {
        if (Find(stack, (_, entry) => touched.Contains(entry)) is not var (death, index))
            return false;
        touched.Remove(deaths[death].slots[index]!);
        deaths[death].slots[index] = null;
        var container = containers[0];
        for (var i = 0; index >= container.SlotCount; container = containers[++i])
            index -= container.SlotCount;
        if (container == quickBar && pickedUp[index] is var (current, origin) && origin > death && current == quickBar.SlotArray[index])
            quickBar.TryMove(index, inventory);
        if (container.SlotArray[index].baseData is not null)
            return container != quickBar && inventory.TryAdd(stack);
        container.Update(stack, index);
        if (container == quickBar)
            pickedUp[index] = (stack, death);
        return true;
    }

    /// <summary>Call it when a stack that no death had cost has been picked up. In the quickbar, it makes room for what returns there.</summary>
    public void MarkPickedUp(Slot stack)
    {
        if (quickBar.GetIndex(stack) is >= 0 and var index)
            pickedUp[index] = (stack, deaths.Count);
    }

    /// <summary>Where the player died and lost something that has not been picked up again.</summary>
    public IEnumerable<Vector3> DeathPositions => deaths.Where(static death => Array.Exists(death.slots, static entry => entry is not null)).Select(static death => death.position);

    public LostItemsSave Save() => new()
    {
        deaths = [.. deaths.Select(static death => death.Copy())],
        pickedUp = [.. pickedUp.Select((entry, i) => (byte)(entry.Stack?.baseData is not null && entry.Stack == quickBar.SlotArray[i] ? entry.Death + 1 : 0))],
    };

    /// <summary>Call it when the containers have been loaded.</summary>
    public void Load(LostItemsSave? save)
    {
        deaths.Clear();
        if (save is null)
            return;
        deaths.AddRange(save.deaths);
        for (var i = 0; i < pickedUp.Length; i++)
            if (save.pickedUp[i] > 0)
                pickedUp[i] = (quickBar.SlotArray[i], save.pickedUp[i] - 1);
    }

    public static bool IsNear(Vector3 death, Vector3 drop) => Vector3.DistanceSquared(death with { Y = drop.Y }, drop) < MaxDistance * MaxDistance;

    /// <summary>The first entry that equals the stack in everything, wear and count included.</summary>
    (int Death, int Index)? Find(Slot stack, Func<DeathSave, InventorySave, bool> matches)
    {
        var wanted = InventorySave.FromSlot(stack).AsULong();
        for (var i = 0; i < deaths.Count; i++)
            if (Array.FindIndex(deaths[i].slots, entry => entry?.AsULong() == wanted && matches(deaths[i], entry)) is >= 0 and var index)
                return (i, index);
        return null;
    }
}
