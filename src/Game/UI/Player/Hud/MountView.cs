namespace Tamberlyn.Game;

/// <summary>Shows the mount button while the player looks at a rideable creature of their own within reach, and the dismount button while riding.</summary>
public sealed class MountView : Component
{
    /// <summary>From the eyes to the creature's collider, in blocks.</summary>
    const float MountingDistance = 3;

    readonly Collider[] around = new Collider[8];

    LocalPlayer player = null!;
    HudButton mountButton = null!;
    HudButton dismountButton = null!;
    CreatureEntity? target;

    public static void AddTo(PlayerInterface hub, LocalPlayer player)
    {
        var view = hub.SceneObject.Add<MountView>();
        view.player = player;
        view.mountButton = hub.AddButton(HudButtonId.Mount, "hudMount", static texts => texts.mount, Keys.Instance.mount, view.Mount);
        view.dismountButton = hub.AddButton(HudButtonId.Dismount, "hudDismount", static texts => texts.dismount, Keys.Instance.mount, player.Entity.DismountLPC);
        view.mountButton.Hide();
        view.dismountButton.Hide();
    }

    protected override void OnFrame()
    {
        target = player.Entity.IsMounted ? null : FindTarget();
        mountButton.SceneObject.SetActive(target is not null);
        dismountButton.SceneObject.SetActive(player.Entity.IsMounted);
    }

    void Mount()
    {
        if (target.Exists())
            player.MountCreatureLPC(target);
    }

    /// <summary>The creature under the crosshair, or else one that the player stands in: no ray hits a body from inside.</summary>
    CreatureEntity? FindTarget()
    {
        if (player.IsNotNormalPlayer || player.restInBedInteraction.IsResting || !HasRideableCreature() || Camera.Main is not { } camera)
            return null;
        var (eyes, aim) = (player.Entity.EyePosition, player.Actions.GetUseInfo(camera.CenterRay));
        if (CreatureEntity.TryGetCreature(aim.Target, out var entity) && IsRideable(entity.creature) && Vector3.Distance(aim.hit.Point, eyes) <= MountingDistance)
            return entity;
        foreach (var collider in around.AsSpan(0, Physics.OverlapSphere(eyes, 0, around)))
            if (CreatureEntity.TryGetCreature(collider.SceneObject, out entity) && IsRideable(entity.creature))
                return entity;
        return null;
    }

    /// <summary>Spares the raycast to players who own nothing to ride.</summary>
    bool HasRideableCreature()
    {
        for (var i = 0; i < CreatureSystem.AllActiveCreatures.Count; i++)
            if (IsRideable(CreatureSystem.AllActiveCreatures[i]))
                return true;
        return false;
    }

    bool IsRideable(Creature? creature) =>
        creature is { isDead: false, usedAsMount: false, CreatureData.canBeMounted: true } && (creature.isPet || creature.isTamed) && creature.IsOwnedBy(player.Entity);
}
