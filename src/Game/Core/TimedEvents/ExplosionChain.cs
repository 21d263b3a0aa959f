namespace Tamberlyn.Game;

/// <summary>
/// Explodes dynamite and, depth first, all dynamite within its blast. Nothing inside the adventure area is touched. A large chain is spread over several frames, with one bulk block
/// update per frame. Master client only.
/// </summary>
sealed class ExplosionChain
{
    /// <summary>Work per frame, in destroyed blocks. A single explosion always fits.</summary>
    const int FrameBudget = 320;

    /// <summary>The cost of starting a blast: its own block update, effect and sound.</summary>
    const int DetonationCost = 40;

    /// <summary>A blast in progress and the next cell of its bounding cube to examine.</summary>
    /// <param name="IsByGuest">A guest had a part in it.</param>
    /// <param name="Lighter">Where the player was who lit the first charge.</param>
    readonly record struct Blast(Vector3Int Center, int NextCell, bool IsByGuest, Vector3 Lighter)
    {
        /// <summary>From where the consequences of what it changes are measured. Null if that is the change itself.</summary>
        public Vector3? Cause => IsByGuest ? Lighter : null;
    }

    /// <summary>Counts what is destroyed by all dynamite that guests have placed or lit, whoever sets it off, and whenever. What is too much stays.</summary>
    internal readonly BuildPace guestPace = new();

    /// <summary>
    /// The blasts that were lit near each other. One such chain goes on in each frame, the first, so that nobody's last charges wait for a stranger's large heap until somebody goes to look.
    /// </summary>
    readonly List<Stack<Blast>> chains = [];

    /// <summary>Cells in the bulk update that has not been applied yet.</summary>
    readonly HashSet<Vector3Int> destroyed = [];
    int spent;

    /// <summary>A chain is waiting for the next frame.</summary>
    public bool IsRunning => chains.Count > 0;

    /// <summary>This frame's budget is used up.</summary>
    public bool IsOverBudget => spent >= FrameBudget;

    static BlockData Dynamite => BlockDataBase.Instance.dynamite;

    public void Explode(Vector3Int cell, Vector3 lighter)
    {
        var blasts = chains.Find(chain => Vector3.Distance(chain.Peek().Lighter, lighter) <= NetworkManager.MaxChangeDistance) ?? [];
        chains.Remove(blasts);
        chains.Insert(0, blasts);
        Detonate(cell, isByGuest: false, lighter);
        Run();
    }

    /// <summary>Renews the budget and continues a running chain. Call once per frame.</summary>
    public void Update()
    {
        spent = 0;
        // An exception during a blast can leave an empty chain.
        chains.RemoveAll(static blasts => blasts.Count == 0);
        if (chains is [var last, _, ..])
        {
            chains.RemoveAt(0);
            chains.Add(last);
        }
        Run();
    }

    void Run()
    {
        while (IsRunning && !IsOverBudget)
        {
            var blast = chains[0].Pop();
            Advance(blast);
            if (chains[0].Count == 0)
                chains.RemoveAt(0);
            if (!IsRunning || IsOverBudget || chains[0].Peek().Cause != blast.Cause)
                Apply(blast);
        }
    }

    /// <summary>Updates the cells that the blast, and those before it with the same cause, have destroyed.</summary>
    void Apply(Blast blast)
    {
        if (destroyed.Count == 0)
            return;
        destroyed.Clear();
        BlockTickSystemMK2.RunFrom(blast.Cause, () =>
            DropEntity.SpawnFor(blast.IsByGuest ? DropEntity.NaturalSource : 0, static () => NetworkManager.SendBulkUpdateBlock(WorldGeneration.bulkUpdateBlocksInstant)));
    }

    /// <param name="isByGuest">A guest had a part in the blast that has reached the charge.</param>
    void Detonate(Vector3Int cell, bool isByGuest, Vector3 lighter)
    {
        isByGuest |= (WorldEntity.Instance!.Edits.GetExpectedCell(cell).State & CellState.GuestMade) != 0;
        var blast = new Blast(cell, 0, isByGuest, lighter);
        spent += DetonationCost;
        BlockTickSystemMK2.RunFrom(blast.Cause, () => NetworkManager.SendUpdateBlockOthers(cell, 0, BlockDataBase.AirID, dropReplaced: true));
        NetworkManager.RPC_ServerSpawnExplosion(NetworkManager.Instance?.Runner, cell, vehicleExplosion: false);
        chains[0].Push(blast);
    }

    /// <summary>Destroys the blast's cells until it is complete or reaches dynamite, which explodes before this blast continues.</summary>
    void Advance(Blast blast)
    {
        var radius = Dynamite.explosionRadius;
        var reach = (int)MathF.Round(radius);
        var width = 2 * reach + 1;
        for (var i = blast.NextCell; i < width * width * width; i++)
        {
            var offset = new Vector3Int(i / (width * width) - reach, i / width % width - reach, i % width - reach);
            var cell = blast.Center + offset;
            if (offset.LengthSquared > radius * radius || offset == Vector3Int.Zero || destroyed.Contains(cell) || FindDestructible(cell, blast.IsByGuest) is not { } block)
                continue;
            if (block == Dynamite || block == BlockDataBase.Instance.dynamiteTriggered)
            {
                // No guest can lay a fuse of dynamite to somebody far away.
                if (blast.IsByGuest && Vector3.Distance(cell, blast.Lighter) > NetworkManager.MaxChangeDistance)
                    continue;
                chains[0].Push(blast with { NextCell = i + 1 });
                Detonate(cell, blast.IsByGuest, blast.Lighter);
                return;
            }
            destroyed.Add(cell);
            spent++;
            WorldGeneration.bulkUpdateBlocksInstant.AddBlock(cell, 0, BlockDataBase.AirID);
        }
        BlockTickSystemMK2.RunFrom(blast.Cause, () => DealDamage(blast.Center));
        BlockOverlay.Delete(blast.Center);
    }

    /// <summary>The block in the cell if an explosion or a trap's spikes can destroy it. For a guest, it counts as destroyed.</summary>
    internal BlockData? FindDestructible(Vector3Int cell, bool isByGuest)
    {
        var id = WorldEntity.Instance!.Edits.GetExpectedBlock(cell);
        if (WorldEntity.IsInsideAdventureArea(cell) || BlockUtil.IsAir(id) || BlockDataBase.Get(id) is not { } block || block.durability > Dynamite.blockDurabilityThreshold)
            return null;
        // A guest breaks no chests: a large storage room holds more than can lie on the ground.
        return isByGuest && (block == BlockDataBase.Instance.chest || !guestPace.TryDestroy(cell)) ? null : block;
    }

    static void DealDamage(Vector3 center)
    {
        var (radius, damage, force) = (Dynamite.explosionRadius, (int)MathF.Round(Dynamite.characterDamage), Dynamite.characterKickForce);
        AgentsInRange.ForEach(center, radius, agent =>
        {
            if (!WorldEntity.IsInsideAdventureArea(agent.Position))
                agent.Entity?.TakeDamageForceLPC(damage, GetDirection(agent.Position), force);
        });
        foreach (var player in PlayerEntity.All.Where(player => Vector3.Distance(player.Transform.Position, center) <= radius).ToList())
            player.TakeDamagePlayerLPC("Dynamite", damage, GetDirection(player.Transform.Position), force, damagerSource: PlayerEntity.DamagerSource.Trap);

        float GetDirection(Vector3 victim) => MathF.Atan2(victim.X - center.X, victim.Z - center.Z) * Angles.ToDegrees;
    }
}
