using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>
/// Carries signals from levers, buttons, pressure plates and tripwires along wires to devices. The master operates the devices. The peer of
/// the player who caused the signal follows it too, for the sounds and the scripts.
/// </summary>
public sealed partial class MechanismsSystem : Component
{
    const int SCHEME_ESTIMATED_SIZE = 100;

    /// <summary>Seconds between two signals of one trigger. Nobody steps on a plate again or moves a lever faster.</summary>
    const float MinSignalInterval = 0.5f;

    /// <summary>The maximum number of cells that one signal visits, including the blocks next to wires.</summary>
    const int maxSchemeSize = 1000;

    /// <summary>Seconds that a lever or button stays on, and between two checks for switches to return.</summary>
    const float _returnDelay = 1;

    static readonly Vector3Int[] TriggerNeighbors = [Vector3Int.Right, Vector3Int.Forward, Vector3Int.Left, Vector3Int.Back];
    static readonly Vector3Int[] WireNeighbors = [Vector3Int.Up, .. TriggerNeighbors, Vector3Int.Down];

    readonly HashSet<Vector3Int> _pressedPlates = [];
    readonly HashSet<Vector3Int> _passedBlocks = new(SCHEME_ESTIMATED_SIZE);

    /// <summary>Triggers that have just sent a signal, with the time at which switches spring back, and where the guest was who used them. Master client only.</summary>
    readonly Dictionary<Vector3Int, (float Time, Vector3? User)> _switchesToReturn = [];
    float nextReturnCheck;

    /// <summary>Whose signal is on its way.</summary>
    PlayerRef sender;

    public static MechanismsSystem? Instance { get => field.OrNull(); private set; }

    static Runner? HubRunner => NetworkManager.Instance?.Runner;

    /// <summary>Tells the master that the player has used a trigger. A switch springs back, and the master follows the signal of a guest.</summary>
    public static void AddTurnedSwitchLPC(Vector3Int position) => AddTurnedSwitchRPC(HubRunner, position);

    /// <summary>Sends a signal from a trigger. A pressure plate sends no further signal until every player has left it.</summary>
    public void ProceedSignal(Vector3Int position, bool isPressurePlate)
    {
        if (_pressedPlates.Contains(position))
            return;
        if (isPressurePlate)
        {
            _pressedPlates.Add(position);
            PlayActivationSound(BlockDataBase.Instance.plate, position);
        }
        AddTurnedSwitchLPC(position);
        Follow(position, NetworkManager.Instance?.LocalPlayer ?? default);
    }

    public void AddTurnedSwitch(Vector3Int position) => _switchesToReturn[position] = (Time.Now + _returnDelay, BlockTickSystemMK2.Cause);

    /// <summary>Returns all switches immediately, so that none is saved in its on state.</summary>
    public void ClearAllTurnedSwitches() => ReturnSwitches(float.PositiveInfinity);

    protected override void OnCreate()
    {
        if (Instance is null)
            Instance = this;
        else
            Destroy(SceneObject);
    }

    protected override void OnFrame()
    {
        _pressedPlates.RemoveWhere(static plate => !IsOccupied(plate));
        if (Time.Now < nextReturnCheck)
            return;
        nextReturnCheck = Time.Now + _returnDelay;
        ReturnSwitches(Time.Now);
    }

    [RemoteCall(To.Master, From = From.Anyone, Rate = Rate.Action)]
    private static partial void AddTurnedSwitchRPC(Runner? runner, Vector3Int position);

    static void OnAddTurnedSwitchRPC(Vector3Int position, CallInfo call) => NetworkManager.RunInWorldOrder(call, () =>
    {
        if (!NetworkManager.IsMasterClient || Instance is not { } mechanisms || BlockDataBase.Get(GetBlock(position)) is not { isTrigger: true }
            || !call.IsLocal && !NetworkManager.CanUse(call.Sender, position)
            || mechanisms._switchesToReturn.TryGetValue(position, out var used) && Time.Now < used.Time - _returnDelay + MinSignalInterval)
            return;
        mechanisms.AddTurnedSwitch(position);
        if (call.IsLocal)
            return;
        var visited = NetworkManager.Instance!.GetBuildPace(call.Sender)?.SignalledCells;
        if (visited?.TryTake(1) == false)
            return;
        mechanisms.Follow(position, call.Sender);
        visited?.Take(mechanisms._passedBlocks.Count);
    });

    internal static bool IsSwitch(int blockId) => blockId is BlockDataBase.LeverID or BlockDataBase.ButtonID;

    static bool IsOccupied(Vector3Int cell)
    {
        foreach (var player in PlayerEntity.All)
            if (player.StandingCell == cell)
                return true;
        return false;
    }

    void ReturnSwitches(float now)
    {
        foreach (var (cell, (returnTime, user)) in _switchesToReturn)
        {
            if (returnTime > now)
                continue;
            _switchesToReturn.Remove(cell);
            if (GetBlock(cell) is var id && IsSwitch(id))
                BlockTickSystemMK2.RunFrom(user, () => SetBlock(cell, CellState.GetFacing(GetState(cell)), id));
        }
    }

    void Follow(Vector3Int trigger, PlayerRef sender)
    {
        this.sender = sender;
        _passedBlocks.Clear();
        BlockTickSystemMK2.RunFrom(WorldHost.Peer.IsShared ? PlayerEntity.GetPlayerByRef(sender)?.KnownPosition : null, () =>
        {
            foreach (var offset in TriggerNeighbors)
                Propagate(trigger + offset);
        });
        if (_passedBlocks.Count >= maxSchemeSize)
            Log.Info($"Maximum scheme size of {maxSchemeSize} reached");
    }

    void Propagate(Vector3Int cell)
    {
        if (_passedBlocks.Count >= maxSchemeSize || !_passedBlocks.Add(cell) || BlockUtil.IsOutsideWorld(cell))
            return;
        // Whoever is far away can't see whom a trap or a hatch meets. The host neither, and guests can connect something to its wires.
        if (WorldHost.Peer.IsShared && !NetworkManager.CanAct(sender, cell, NetworkManager.MaxChangeDistance))
            return;
        if (GetBlock(cell) is var id && id != BlockDataBase.WireID)
        {
            TriggerDevice(cell, id);
            return;
        }
        foreach (var offset in WireNeighbors)
            Propagate(cell + offset);
        foreach (var offset in TriggerNeighbors)
        {
            PropagateOverStep(cell + offset + Vector3Int.Up, corner: cell + Vector3Int.Up);
            PropagateOverStep(cell + offset + Vector3Int.Down, corner: cell + offset);
        }
    }

    /// <summary>Wires on neighboring blocks of different height connect around the edge, unless a block covers it.</summary>
    void PropagateOverStep(Vector3Int next, Vector3Int corner)
    {
        if (GetBlock(next) == BlockDataBase.WireID && BlockDataBase.Get(GetBlock(corner)) is not { passability: BlockPassability.NotPassable })
            Propagate(next);
    }
}
