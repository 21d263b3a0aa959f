using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>How a player's items get onto the ground.</summary>
public sealed partial class PlayerEntity
{
    /// <summary>The take delay that callers of <see cref="SpawnDrop(Slot, float)"/> normally pass, in seconds.</summary>
    public const float ThrowTakeDelay = 1;

    /// <summary>Added to every take delay, so that a player does not pick up what it has just thrown.</summary>
    const float ExtraTakeDelay = 2;

    const float ThrowDistance = 2;

    /// <summary>Where a thrown item appears: ahead of the player, or at its feet if that cell is not free.</summary>
    public Vector3 ThrowPosition
    {
        get
        {
            var ahead = Transform.Position + Transform.Forward * ThrowDistance + Vector3.UnitY;
            var cell = Vector3Int.CellOf(ahead);
            return !BlockUtil.IsOutsideWorld(cell) && BlockUtil.IsAir(BlockProvider.Get(cell)) ? ahead : Transform.Position;
        }
    }

    /// <summary>Where the player's items lie after a death. In lava they would cost the next life too, so they lie on its shore.</summary>
    public Vector3 DeathDropPosition =>
        IsBodyIn(BlockDataBase.LavaID) && BodyPlacement.FindGroundNear(Vector3Int.CellOf(Transform.Position)) is { } shore ? shore : Transform.Position;

    /// <summary>Throws a copy of the slot in front of the local player. The caller empties the slot.</summary>
    public static void SpawnDrop(Slot? drop, float takeDelay)
    {
        if (Instance.Exists())
            SpawnDrop(drop, Instance.ThrowPosition, takeDelay);
    }

    /// <summary>Drops a copy of the slot, unless the mode has no drops. For a client, the master chooses position and delay.</summary>
    /// <param name="drop">What is copied.</param>
    /// <param name="position">Where it appears.</param>
    /// <param name="takeDelay">Seconds before it can be picked up.</param>
    /// <param name="lostBy">The player who lost it by dying.</param>
    /// <param name="source">On the master, the address of the guest whose drop it is.</param>
    public static void SpawnDrop(Slot? drop, Vector3 position, float takeDelay, PlayerRef? lostBy = null, long source = 0)
    {
        if (WorldEntity.Instance is { modeData.noDrop: true })
            return;
        if (drop is null)
            Log.Error("You should never pass empty drop slot!");
        else if (drop.baseData is null)
            Log.Error("You should pass only existing slot with base data!");
        else if (NetworkManager.IsClient)
            NetworkManager.SendPlayerDrop(drop);
        // At once, because a save that comes next has neither the player's items nor what still waits in a queue.
        else if (lostBy is not null)
            DropEntity.Spawn(drop, position, takeDelay + ExtraTakeDelay, isRandom: true, lostBy, source);
        else
            DropEntity.SpawnSoon(drop.Copy(), position, takeDelay + ExtraTakeDelay, isRandom: true, source);
    }
}
