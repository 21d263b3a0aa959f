using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>
/// An arrow, spear, orb or bullet. The master spawns it, and every peer flies it along the same curve from the spawn state. Only the
/// state authority deals damage, drops the ammunition and despawns it; the other peers just hide their copy.
/// </summary>
public sealed partial class ProjectileEntity : NetworkManager.NetworkPredicted
{
    public const string Path = "Prefabs/Items/Weapons/Projectile";

    /// <summary>Seconds during which the projectile passes through its shooter.</summary>
    const float _SELF_HIT_DELAY = 1;
    const float HitEffectSeconds = 2;

    /// <summary>In the air at once: beyond it, whoever has most there makes room. Thousands of traps would otherwise use up the session's space for objects, such as the drops of a death.</summary>
    const int MaxCount = 3000;

    /// <summary>The same for the players of one network address, and for their traps near each other.</summary>
    const int MaxCountPerSource = MaxCount / 8;

    /// <summary>In blocks. Arrows of traps farther apart don't count together: once the world has been opened again, all its old traps have the same source.</summary>
    const float TrapDistance = 32;

    /// <summary>The model starts at the hand and glides to the center.</summary>
    static readonly Vector3 startModelPos = new(0.384f, -0.356f, -0.044f);

    /// <summary>Item models are flat and point to the upper right of their texture; this turns the tip forward.</summary>
    static readonly Quaternion modelRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, -MathF.PI / 2) * Quaternion.CreateFromAxisAngle(Vector3.UnitZ, -MathF.PI / 4);

    /// <summary>The shooter; null for a trap.</summary>
    PlayerEntity? owner;

    /// <summary>Where the player was who shot it, or the guest who set off the trap. For the master.</summary>
    Vector3? cause;
    Transform? modelTr;
    SceneObject? hitParticle;
    AudioClip? hitAudio;
    bool spawnLootOnImpact = true;

    /// <summary>In blocks per second.</summary>
    [Networked] public partial float Speed { get; set; }
    [Networked] public partial int Damage { get; set; }
    [Networked] public partial int AmmoId { get; set; }
    [Networked] public partial float Force { get; set; }

    // Passed on to the dropped item.
    [Networked] public partial int Durability { get; set; }
    [Networked] public partial int Enchantment { get; set; }

    /// <summary>Whether it ends at colliders that it can't damage, instead of flying on.</summary>
    [Networked] public partial bool HideOnImpact { get; set; }

    [Networked] public partial bool HasOwner { get; set; }

    static readonly HashSet<ProjectileEntity> spawned = [];

    /// <summary>On the master: the network address of the shooter (<see cref="Session.Runner.GetAddressId"/>). A trap's arrow counts for whoever built there.</summary>
    internal long source;

    /// <summary>Returns false if the source has too many in the air. Master only.</summary>
    internal static bool TryMakeRoom(long source, Vector3 position, bool isTrap)
    {
        if (spawned.Count(projectile => projectile.source == source && !(isTrap && Vector3.Distance(projectile.NetworkPosition, position) > TrapDistance)) >= MaxCountPerSource)
            return false;
        if (spawned.Count >= MaxCount && spawned.GroupBy(static projectile => projectile.source).MaxBy(static shots => shots.Count())!.First() is { Runner: { } runner } excess)
            runner.Despawn(excess.Object);
        return true;
    }

    [ModuleInitializer]
    internal static void ResetOnWorldEnd() => WorldLifetime.Ended += spawned.Clear;

    /// <summary>The flight is over on this peer.</summary>
    public bool isHidden { get; private set; }

    public static void RegisterTemplate() => Template.Register(Path, static () =>
    {
        var root = new SceneObject("Projectile");
        root.Add<ProjectileEntity>();
        root.Add<NetworkObject>();
        return root;
    });

    /// <summary>Asks the master for a projectile. The local player is its shooter, unless <paramref name="hasOwner"/> is false.</summary>
    public static void Spawn(Vector3 position, Quaternion rotation, float speed, int damage, int ammoId, float force, int durability, int enchantment, bool hideOnImpact, bool hasOwner = true) =>
        NetworkManager.RPC_ServerSpawnProjectile(NetworkManager.Instance.OrNull()?.Runner, position, rotation, speed, damage, ammoId, force, durability, enchantment, hideOnImpact, hasOwner);

    /// <summary>Unlike other predicted objects, it is also built on the shooter's peer.</summary>
    protected override void Spawned()
    {
        spawned.Add(this);
        Transform.SetPositionAndRotation(NetworkPosition, NetworkRotation);
        OnSpawned(InputAuthority);
    }

    protected override void OnSpawned(PlayerRef inputAuthority)
    {
        owner = HasOwner ? PlayerEntity.GetPlayerByRef(inputAuthority) : null;
        cause = owner?.KnownPosition ?? BlockTickSystemMK2.Cause;
        (flightPosition, _prevPos, direction, hideOnImpact) = (Transform.Position, Transform.Position, Transform.Forward, HideOnImpact);
        modelTr = new SceneObject("Model", Transform).Transform;
        (modelTr.LocalPosition, modelTr.LocalRotation) = (startModelPos, modelRotation);
        var trail = modelTr.SceneObject.Add<TrailRenderer>();
        (trail.LifetimeSeconds, trail.MinPointDistance, trail.Width, trail.StartColor) = (0.2f, 1, new((0, 0.05f), (1, 0)), new(1, 1, 1, 0.5f));
        if (ItemDataBase.Get(AmmoId)?.GetPrefab()?.Instantiate(modelTr) is not { } model)
            return;
        if (model.GetInChildren<HitEffect>(includeInactive: true) is not { } effect)
        {
            SlotModel.SetLight(model, ModelLight.At(Vector3Int.CellOf(flightPosition), minBrightness: 0, minSunIntensity: 0));
            return;
        }
        effect.ApplyOverrides();
        (hitParticle, hitAudio, hideOnImpact, spawnLootOnImpact) = (effect.SceneObject, effect.EffectSound, effect.settings.hideOnImpact, effect.settings.spawnLootOnImpact);
        (trail.StartColor, trail.EndColor) = (effect.Color, effect.Color with { A = 0 });
    }

    /// <summary>The master's impact can arrive before this peer has reached its own.</summary>
    protected override void Despawned()
    {
        spawned.Remove(this);
        if (WorldEntity.IsGameReady)
            Hide();
    }

    /// <summary>Ends the flight at a block or at the edge of the world.</summary>
    void Impact(Vector3 position)
    {
        Transform.Position = position;
        if (HasStateAuthority && spawnLootOnImpact && WorldEntity.Instance is { modeData.noDrop: false } && ItemDataBase.Get(AmmoId) is { } item && item.GetDrop() is not null)
        {
            var slot = SlotProvider.Create(item, 1);
            if (slot is SlotItem worn && Durability > 0)
                (worn.durability, worn.enchantment) = (Math.Min(Durability, worn.durability), Enchantment);
            DropEntity.SpawnSoon(slot, position, takeDelay: -1, isRandom: true, source);
        }
        Hide();
    }

    void Hide()
    {
        if (isHidden)
            return;
        isHidden = true;
        SpawnHitParticle();
        modelTr?.SceneObject.SetActive(false);
    }

    void SpawnHitParticle()
    {
        if (hitAudio is not null)
            AudioManager.Existing.OrNull()?.PlaySoundAtPosition(hitAudio, Transform.Position);
        if (!hitParticle.Exists())
            return;
        hitParticle.Transform.SetParent(null, keepWorldTransform: false);
        hitParticle.Transform.Position = Transform.Position;
        hitParticle.SetActive(true);
        Destroy(hitParticle, HitEffectSeconds);
    }
}
