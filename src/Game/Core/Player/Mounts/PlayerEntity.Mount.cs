/*
 * Attaches a creature to its rider on each peer, moves it and detaches it again. The owner sends
 * RPC_MountCreature; the master checks the request, mounts its own copy and sends the confirmation
 * to the others, who run the same TryMountCreature. SendMountTo does this for a late joiner. While
 * riding, RPC_SyncMount carries the creature's position, and RPC_Dismount ends the ride through
 * Dismount. Mount is the shared state: it is set only after all checks pass and cleared first on
 * the way out.
 */
using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Riding a creature. The master confirms each request; every peer then attaches the creature to its copy of the player.</summary>
public sealed partial class PlayerEntity
{
    /// <summary>A mount that moves farther than this in a tick is running.</summary>
    const float MinMountStep = 0.01f;

    /// <summary>The creature that the player rides.</summary>
    public CreatureEntity? Mount { get => field.OrNull(); private set; }

    /// <summary>
    /// Goes through the getter of Mount, so it also turns false when OrNull gives null for a stored
    /// creature, without Dismount having run.
    /// </summary>
    public bool IsMounted => Mount is not null;

    /// <summary>Added to the camera's position while riding.</summary>
    public Vector3 MountCameraOffset => Mount?.creature.CreatureData.cameraOffset ?? default;

    public void DismountLPC()
    {
        // Only sends the call; the state changes when Dismount runs on each peer that receives it.
        if (IsMounted)
            RPC_Dismount();
    }

    /// <summary>Tells a player who has just joined what this one rides. Master only.</summary>
    public void SendMountTo(PlayerRef receiver) => RPC_SetMount(receiver, Mount);

    /// <summary>Gets off the mount on this peer.</summary>
    public void Dismount()
    {
        // Makes a repeated call harmless, as both the owner and the master may send one.
        if (Mount is not { } mount)
            return;
        Mount = null;
        mount.creature.usedAsMount = false;
        mount.Transform.SetParent(null);
        // The model hung on the creature's seat and would keep following the creature if it were
        // not brought back. Setting its pose afterwards removes the rider's offset.
        model?.Transform.SetParent(Transform);
        model?.Transform.SetPositionAndRotation(Transform.Position, Transform.Rotation);
        animator.UpdateModelBool(ModelBool.IsMounted, false);
        Local?.OnDismounted();
    }

    /// <summary>A nearby cell with room to stand on solid ground, or else the origin.</summary>
    internal static Vector3Int GetDismountPosition(Vector3Int origin)
    {
        // The condition on x and z leaves out the origin's own column and the far corners: (2, 0)
        // gives 4 and passes, (2, 1) gives 5 and does not. The first match in scan order wins, not
        // the closest, and lower cells are tried first within a column.
        for (var x = -2; x <= 2; x++)
            for (var z = -2; z <= 2; z++)
                for (var y = -1; y <= 1; y++)
                    if (x * x + z * z is > 0 and < 5 && origin + new Vector3Int(x, y, z) is var cell && !IsSolid(cell) && !IsSolid(cell + Vector3Int.Up) && IsSolid(cell + Vector3Int.Down))
                        return cell;
        return origin;
    }

    internal static bool IsSolid(Vector3Int cell) => BlockDataBase.Get(BlockProvider.Get(cell)) is { passability: BlockPassability.NotPassable };

    /// <summary>
    /// Rounds before truncating, since truncation alone cuts toward zero: 1.7 has to become 2, not
    /// 1, and -0.6 has to become -1, not 0.
    /// </summary>
    internal static Vector3Int Round(Vector3 point) => Vector3Int.Truncate(Vector3.Round(point));

    [RemoteCall(To.Master, From = From.Owner, Rate = Rate.Action)]
    internal partial void RPC_MountCreature(CreatureEntity? creature);

    /// <summary>The master calls it for every rider.</summary>
    [RemoteCall(To.Others, From = From.Master, Rate = Rate.Crowd)]
    private partial void RPC_ConfirmMountCreature(CreatureEntity? creature);

    [RemoteCall(To.Player, From = From.Master, Rate = Rate.Action)]
    private partial void RPC_SetMount(PlayerRef target, CreatureEntity? creature);

    [RemoteCall(To.All, From = From.Owner, Rate = Rate.Frequent)]
    internal partial void RPC_SyncMount(Vector3 position);

    [RemoteCall(To.All, From = From.OwnerOrMaster, Rate = Rate.Action)]
    private partial void RPC_Dismount();

    void OnRPC_MountCreature(CreatureEntity? creature)
    {
        // TryMountCreature comes last because it changes state: it must run only for a living,
        // mountable creature that this living player owns, and the others are told only if it
        // succeeded here.
        if (creature.OrNull()?.creature is { isDead: false, CreatureData.canBeMounted: true } mount && !isNetDied && mount.IsOwnedBy(this) && TryMountCreature(creature))
            RPC_ConfirmMountCreature(creature);
    }

    void OnRPC_ConfirmMountCreature(CreatureEntity? creature) => TryMountCreature(creature);

    void OnRPC_SetMount(CreatureEntity? creature) => TryMountCreature(creature);

    void OnRPC_SyncMount(Vector3 position)
    {
        if (Mount?.creature is not { } creature || !CanReach(position, MaxTameDistance))
            return;
        // Must be computed before the position is overwritten, or the distance would be 0. After a
        // stop, SyncMountLPC sends the unchanged position once more because the flag is still set;
        // that call clears it and ends the sending.
        creature.isAccelerated = Vector3.Distance(creature.Position, position) > MinMountStep;
        creature.Position = Agent.ClampToWorld(position);
    }

    void OnRPC_Dismount() => Dismount();

    /// <summary>
    /// Returns false with nothing changed if the creature is gone, the player is already riding,
    /// driving or on furniture, or the model has no seat.
    /// </summary>
    bool TryMountCreature(CreatureEntity? entity)
    {
        if (!entity.Exists() || IsMounted || IsInVehicle || IsOnFurniture || entity.creature is not { CreatureData: { } data } creature)
            return false;
        if (entity.Model.riderHolder is not { } seat)
        {
            Log.Error($"Add CreatureModel script to {entity.Name} model before using it sa mount");
            return false;
        }
        (creature.usedAsMount, creature.masterPlayer) = (true, this);
        // Runs before the creature is attached, because it teleports the local rider to where the
        // creature stands; the steps below then put the creature at the player's pose.
        Local?.OnMounted(creature.Position, data.colliderSize);
        Mount = entity;
        entity.Transform.SetParent(Transform);
        entity.Transform.SetPositionAndRotation(Transform.Position, Transform.Rotation);
        model?.Transform.SetParent(seat);
        // The model sits at the seat but faces the way the player does, not the way the seat does.
        model?.Transform.SetPositionAndRotation(seat.Position + data.riderOffset, Transform.Rotation);
        animator.UpdateModelBool(ModelBool.IsMounted, true);
        return true;
    }
}
