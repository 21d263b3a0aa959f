using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>What each device does when a signal reaches it.</summary>
public sealed partial class MechanismsSystem
{
    /// <summary>The attacker's name for the damage of spikes.</summary>
    internal const string TrapName = "Trap";

    /// <summary>How far the spikes of a trap reach creatures and villagers, in blocks.</summary>
    const float SpikeRadius = 1;

    public static void TriggerFireworks(Vector3Int position)
    {
        var launchPoint = position + new Vector3(0, 0.55f, 0);
        SpawnFireworksRPC(HubRunner, launchPoint);
        PlayActivationSound(BlockDataBase.Instance.fireworks, launchPoint);
    }

    /// <summary>Flips the open bit of a gate, hatch, switch or door cell.</summary>
    internal static void Toggle(Vector3Int cell, ushort blockId) => SetBlock(cell, (byte)(GetState(cell) ^ CellState.Open), blockId);

    void TriggerDevice(Vector3Int cell, ushort id)
    {
        if (NetworkManager.IsClient && id != BlockDataBase.CommandBlockID)
        {
            if (id is BlockDataBase.ArrowTrapID or BlockDataBase.SpikeTrapID or BlockDataBase.FireWorkID)
                PlayActivationSound(BlockDataBase.Get(id)!, cell);
            return;
        }
        switch (id)
        {
            case BlockDataBase.CommandBlockID: TryTriggerCommandBlock(cell); break;
            case BlockDataBase.DynamiteID: TryTriggerDynamite(cell); break;
            case BlockDataBase.DoorID: TryTriggerDoor(cell); break;
            case BlockDataBase.GateWoodID or BlockDataBase.GateStoneID or BlockDataBase.HatchID: Toggle(cell, id); break;
            case BlockDataBase.ArrowTrapID: TryTriggerArrowTrap(cell); break;
            case BlockDataBase.SpikeTrapID: TryTriggerSpikeTrap(cell); break;
            case BlockDataBase.FireWorkID: TriggerFireworks(cell); break;
            case var _ when IsLantern(id): TryTriggerLantern(cell); break;
        }
    }

    void TryTriggerDynamite(Vector3Int cell) => NetworkManager.LightDynamite(cell, sender);

    /// <summary>Opens or shuts both halves. Flipping each for itself would jam a door of which one has been opened alone.</summary>
    internal static void TryTriggerDoor(Vector3Int cell)
    {
        var lower = CellState.IsSecondaryPart(GetState(cell)) ? cell + Vector3Int.Down : cell;
        var upper = lower + Vector3Int.Up;
        if (GetBlock(lower) != BlockDataBase.DoorID)
            return;
        Toggle(lower, BlockDataBase.DoorID);
        if (GetBlock(upper) == BlockDataBase.DoorID)
            SetBlock(upper, (byte)(GetState(upper) & ~CellState.Open | GetState(lower) & CellState.Open), BlockDataBase.DoorID);
    }

    static void TryTriggerArrowTrap(Vector3Int cell)
    {
        var trap = BlockDataBase.Instance.arrowTrap;
        var state = GetState(cell);
        var forward = BlockUtil.GetOffsetByRotation(state);
        var origin = cell + 0.4f * Vector3.UnitY + 0.4f * Vector3.Cross(forward, Vector3.UnitY);
        PlayActivationSound(trap, origin);
        if (trap.arrowTrapData is { } arrow)
            NetworkManager.AddNetworkStageCallback(() => ProjectileEntity.Spawn(
                origin + 0.55f * forward, Angles.FromEuler(0, state * 90, 0), arrow.speed, arrow.damage, arrow.ammoID + ItemDataBase.FirstId, arrow.kickForce,
                durability: 1, enchantment: 0, hideOnImpact: true, hasOwner: false));
    }

    static void TryTriggerSpikeTrap(Vector3Int cell)
    {
        var trap = BlockDataBase.Instance.spikeTrap;
        var above = cell + Vector3Int.Up;
        // A guest may have placed the trap.
        if (GameTimeEventHandler.Instance!.Explosions.FindDestructible(above, isByGuest: true) is not null)
            SetBlock(above, 0, BlockDataBase.AirID);
        SpawnSpikesRPC(HubRunner, cell);
        PlayActivationSound(trap, cell + new Vector3(0.5f, 1, 0.5f));
    }

    [RemoteCall(To.All, From = From.Master, Rate = Rate.Crowd)]
    private static partial void SpawnSpikesRPC(Runner? runner, Vector3Int cell);

    /// <summary>Each peer hurts the bodies that it simulates. The trap may have been placed just before.</summary>
    static void OnSpawnSpikesRPC(Vector3Int cell, CallInfo call) => NetworkManager.RunInWorldOrder(call, () =>
    {
        if (GetBlock(cell) != BlockDataBase.SpikeTrapID)
            return;
        EffectTemplates.Spawn(SpikesHelper.Path, cell + new Vector3(0, 0.5f, 0));
        var damage = BlockDataBase.Instance.spikeTrap.spikeTrapData?.damage ?? 0;
        if (PlayerEntity.Instance is { } player && player.StandingCell == cell)
            player.TakeDamagePlayerLPC(TrapName, damage, direction: 0, force: 0, damagerSource: PlayerEntity.DamagerSource.Trap);
        if (!NetworkManager.IsMasterClient)
            return;
        var trapper = PlayerEntity.GetPlayerByRef(Instance?.sender ?? default);
        AgentsInRange.ForEach(cell, SpikeRadius, agent => agent.Entity?.HitFor(trapper, damage));
    });

    [RemoteCall(To.All, From = From.Anyone, Rate = Rate.Frequent)]
    private static partial void SpawnFireworksRPC(Runner? runner, Vector3 position);

    static void OnSpawnFireworksRPC(Vector3 position, CallInfo call)
    {
        if (BlockProvider.Get(Vector3Int.CellOf(position) + Vector3Int.Down) == BlockDataBase.FireWorkID && NetworkManager.AllowsEffect(call))
            EffectTemplates.Spawn(FireworksHelper.Path, position);
    }

    /// <summary>A lantern is lit while all its level bits are set. The new state is sent, because peers that each toggle their own could end up different.</summary>
    static void TryTriggerLantern(Vector3Int cell)
    {
        var (id, state) = GetCell(cell);
        if (!IsLantern(id))
            return;
        var isLit = (state & CellState.LevelMask) == CellState.LevelMask;
        SetBlock(cell, (byte)(isLit ? 0 : CellState.LevelMask), id);
    }

    internal static bool IsLantern(int id) => id == BlockDataBase.Instance.lanternYellowCity.id || id == BlockDataBase.Instance.lanternYellowVillage.id;

    /// <summary>A long wire leads through chunks that this peer has not generated yet.</summary>
    static (ushort Block, byte State) GetCell(Vector3Int cell) => WorldEntity.Instance?.Edits.GetExpectedCell(cell) ?? (BlockDataBase.EmptyID, 0);

    static ushort GetBlock(Vector3Int cell) => GetCell(cell).Block;

    static byte GetState(Vector3Int cell) => (byte)(GetCell(cell).State & CellState.ShapeMask);

    static void SetBlock(Vector3Int cell, byte state, ushort blockId) => NetworkManager.SendUpdateBlockOthers(cell, state, blockId, dropReplaced: true);

    static void PlayActivationSound(BlockData block, Vector3 position) => AudioManager.Existing.OrNull()?.PlayRandomSoundAtPosition(block.activation, position);
}
