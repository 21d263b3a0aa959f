/*
 * Ties a networked object to a Character and brings it to other peers. The template holds only a
 * root, an empty body and the components; Link joins it to a character and then builds the model
 * and the hit box. On a guest the object exists first without a character: it asks the master for
 * data, and the answer creates a mirror and links it. The static set holds the entities between
 * Spawned and Despawned.
 */
using System.Diagnostics.CodeAnalysis;
using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>The networked scene object of a <see cref="Character"/>: spawning, linking and removal.</summary>
public sealed partial class CharacterEntity : AgentEntity
{
    public const string TemplatePath = "Prefabs/Characters/Character/Character";

    static readonly HashSet<CharacterEntity> spawned = [];

    /// <summary>Null until <see cref="AgentEntity.IsLinked"/>.</summary>
    public Character character = null!;

    /// <summary>Everything visible, and the collider.</summary>
    public SceneObject characterGO = null!;

    /// <summary>Includes those of inactive and dead villagers.</summary>
    public static IReadOnlyCollection<CharacterEntity> All => spawned;

    internal override Agent? LinkedAgent => character;

    /// <summary>
    /// A module initializer runs before other code of the module is used, so the subscription is in
    /// place before a world can end. It empties the static set, which would otherwise carry
    /// entities over into the next world.
    /// </summary>
    [ModuleInitializer]
    internal static void ResetOnWorldEnd() => WorldLifetime.Ended += spawned.Clear;

    public static void RegisterTemplate() => Template.Register(TemplatePath, static () =>
    {
        var root = new SceneObject("Character");
        var entity = root.Add<CharacterEntity>();
        (entity.characterGO, entity.cac) = (new SceneObject("Body", root.Transform), root.Add<CharacterAnimationController>());
        entity.poseAnimator = Assets.Load<AnimatorController>(PosesPath)!;
        root.Add<NetworkObject>();
        return root;
    });

    /// <summary>Asks the master for a villager.</summary>
    public static void SpawnCharacterLPC(int creatureId, Vector3Int spawnPosition) => RPC_SpawnCharacter(NetworkManager.Instance?.Runner, creatureId, spawnPosition);

    /// <summary>Finds the villager that an object, such as that of its collider, belongs to.</summary>
    public static bool TryGetCharacter(SceneObject? target, [NotNullWhen(true)] out CharacterEntity? character) => (character = target.OrNull()?.GetInParents<CharacterEntity>()) is not null;

    /// <summary>Ends the object on every peer, with a puff of smoke. Master only.</summary>
    public void DestroyCharacterLPC()
    {
        if (Runner is not { } runner)
            return;
        // Sent before the despawn, because the handler runs on this very object and needs it to
        // exist on the receiving peers.
        RPC_DestroyCharacter();
        runner.Despawn(Object);
    }

    /// <summary>
    /// The two references are set first, because SpawnModel reads the character's data and hands
    /// the character to the health bar and the burning. The character points back so that its
    /// states can send calls through the entity.
    /// </summary>
    internal void Link(Character target)
    {
        (character, target.entity) = (target, this);
        Name = target.data.Name;
        CreateView(target);
        SpawnModel();
        SpawnCollider();
    }

    internal override void SendSpawnedData(PlayerRef reciever)
    {
        // The spawned data must go first: the look that follows is ignored by a receiver that is
        // not linked yet. A villager that is not customized needs no second call, as the guest
        // builds its look from the kind.
        var stats = character.stats;
        RPC_RecieveSpawnedData(reciever, stats.id, stats.health, stats.minAreaSize, stats.maxAreaSize, stats.destroyOnDeath, CaptureFirst(character, (int)character.visualState, character.data.IsHostile));
        if (character.isCustomized)
            LPC_ResponseSkinData(reciever);
    }

    protected override void Spawned()
    {
        // Added before the base call, so All already contains this entity while the base code
        // runs.
        spawned.Add(this);
        base.Spawned();
    }

    protected override void Despawned()
    {
        spawned.Remove(this);
        // A guest's object can be removed before its data has arrived, and then there is no
        // character to take out of the system.
        if (!IsLinked)
            return;
        CharacterSystem.RemoveActiveCharacter(character, isAlsoHide: false);
        // The Character may outlive this object, so it must not go on pointing to it.
        character.entity = null;
    }

    protected override void SendDataRequest() => RPC_ResponseSpawnedData();

    [RemoteCall(To.Master, From = From.Anyone, Rate = Rate.Action)]
    private static partial void RPC_SpawnCharacter(Runner? runner, int creatureId, Vector3Int spawnPosition);

    /// <summary>
    /// Despite its name, this is the guest's request; the master answers with
    /// RPC_RecieveSpawnedData.
    /// </summary>
    [RemoteCall(To.Master, From = From.Anyone, Rate = Rate.Frequent, ReceiversOnly = true)]
    private partial void RPC_ResponseSpawnedData();

    /// <summary>Carries all that the guest would have to save if it became the master.</summary>
    [RemoteCall(To.Player, From = From.Master, Rate = Rate.Crowd, ReceiversOnly = true)]
    private partial void RPC_RecieveSpawnedData(PlayerRef target, int characterId, float health, [InRange(int.MinValue, int.MaxValue)] Vector3Int minArea, [InRange(int.MinValue, int.MaxValue)] Vector3Int maxArea, bool destroyOnDeath, AgentMotion motion);

    [RemoteCall(To.All, From = From.Master, Rate = Rate.Crowd)]
    private partial void RPC_DestroyCharacter();

    static void OnRPC_SpawnCharacter(int creatureId, Vector3Int spawnPosition, CallInfo call)
    {
        // The limit on spawning is consulted only once the permission has passed. If no villager
        // is created, the conditional assignment does nothing, and the address is not looked up
        // either.
        if (NetworkManager.MayRun(call, "add_char") && NetworkManager.AllowsSpawn(call))
            CharacterSystem.SpawnCharacterAt(spawnPosition, creatureId)?.source = NetworkManager.GetAddress(call);
    }

    void OnRPC_ResponseSpawnedData(CallInfo call)
    {
        // Gets no answer while the master's own entity has no character, or when the sender may
        // not be answered for this position.
        if (IsLinked && NetworkManager.CanAnswer(call, character.Position))
            SendSpawnedData(call.Sender);
    }

    void OnRPC_RecieveSpawnedData(int characterId, float health, Vector3Int minArea, Vector3Int maxArea, bool destroyOnDeath, AgentMotion motion)
    {
        // A second answer is dropped once linked, as is one that comes before the world is ready
        // or names an unknown kind. The position is clamped to the world before it is turned into
        // a cell.
        if (IsLinked || !WorldEntity.IsGameReady || CharacterData.CreateCharacter(characterId, Vector3Int.CellOf(Agent.ClampToWorld(motion.Position)), motion.RotationY) is not { } mirror)
            return;
        var stats = mirror.stats;
        (stats.health, stats.minAreaSize, stats.maxAreaSize, stats.destroyOnDeath) = (Math.Min(health, mirror.data.health), minArea, maxArea, destroyOnDeath);
        // Health has been capped at the kind's maximum by now: 120 received for a kind with 100
        // becomes 100.
        motion.ApplyTo(mirror);
        Link(mirror);
        // Needs the model that Link has just spawned. A kind with a random look stays hidden here,
        // since the look drawn locally is not the master's; the separate look call replaces these
        // indexes.
        characterSMR.NetworkInit(mirror.data);
        mirror.customizationStats.SetSkinIndexes(characterSMR.GetSkinIndexes());
        // Idle gives the mirror a state to start from; the next line replaces it with the one that
        // the motion carries.
        CharacterSystem.ApplyClientState(mirror, CharacterState.Idle);
        OnRPC_SyncMotion(motion);
        CharacterSystem.Client_AddActiveCharacter(mirror);
        if (stats.IsDead)
            OnRPC_DyingCharacter();
    }

    void OnRPC_DestroyCharacter()
    {
        // The smoke appears only where the villager could be seen, not on a peer whose model is
        // switched off by distance or whose body is inactive.
        if (IsLinked && characterSMR.isModelTurnedOn && characterGO.ActiveSelf)
            EffectTemplates.Spawn(PlayerParticles.DestroyPath, Transform.Position);
    }
}
