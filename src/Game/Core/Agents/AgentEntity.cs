using System.Collections;
using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>
/// The networked scene object of a creature or villager. The master spawns it and links it to its agent; a guest asks the master for the
/// data and links it to a mirror of its own.
/// </summary>
public abstract class AgentEntity : NetworkBehaviour
{
    /// <summary>A request is repeated, because the master may change before it answers.</summary>
    const float RequestRetrySeconds = 3;

    /// <summary>
    /// The squared distance from the player up to which agents are requested at once, and its growth per second. The master answers only some hundred
    /// requests at once, so the nearest agents come first.
    /// </summary>
    const float FirstRequestDistanceSq = 32_000, RequestDistanceSqPerSecond = 4000;

    /// <summary>The squared distance within which agents are requested whatever is elsewhere.</summary>
    const float NearDistanceSq = 64 * 64;

    /// <summary>A mirror nearer than this to the master's position keeps its own.</summary>
    const float TeleportTolerance = 1;

    /// <summary>In blocks. How wrong a peer may be about where an enemy lives.</summary>
    const float MaxHomeError = 16;

    /// <summary>How long the behaviour states have to react to a hit.</summary>
    const float HitSeconds = 1;

    /// <summary>The master also deals the damage of fire and traps. It counts as that of whoever is near.</summary>
    const float WitnessDistance = 32;

    /// <summary>What the master answers about a crowd. The server drops requests that come too often, also those for what is near.</summary>
    static Allowance? crowdRequests;

    /// <summary>For whom the master deals the present hit. Without a player, it is an accident, unless a bot has hit.</summary>
    (PlayerEntity? Player, bool IsByBot)? hitOwner;

    /// <summary>False until the agent's data has arrived. Until then the object has no model or collider, so nothing can find it.</summary>
    public bool IsLinked => LinkedAgent is not null;

    public AgentView View { get; private set; } = null!;

    internal abstract Agent? LinkedAgent { get; }

    protected abstract float Health { get; set; }

    protected abstract float MaxHealth { get; }

    /// <summary>Experience for the player who kills it.</summary>
    protected abstract int KillExperience { get; }

    /// <summary>False while hits and throws must not move it.</summary>
    protected virtual bool CanBePushed => true;

    [ModuleInitializer]
    internal static void ResetRequestsOnWorldEnd() => WorldLifetime.Ended += static () => crowdRequests = null;

    /// <summary>Moves the agent out of solid blocks, and from the middle of its cell down onto the ground.</summary>
    public void FixY()
    {
        LinkedAgent!.PlaceOnGround();
        View.Snap();
    }

    /// <summary>Sends an agent that belongs to somebody to all peers at once, because the next master removes what it doesn't know. Master only.</summary>
    internal void SendToAll()
    {
        foreach (var player in Runner!.ActivePlayers)
            if (player != Runner.LocalPlayer)
                SendSpawnedData(player);
    }

    /// <summary>The same for whoever joins. Master only.</summary>
    internal static void SendOwned(PlayerRef joiner)
    {
        foreach (var entity in CreatureEntity.All)
            if (entity.creature is { creatureStats: { isTamed: true } or { destroyOnDeath: true } })
                entity.SendSpawnedData(joiner);
        foreach (var entity in CharacterEntity.All)
            if (entity.character is { stats.destroyOnDeath: true })
                entity.SendSpawnedData(joiner);
    }

    /// <summary>The first state of a mirror. An enemy that is far away begins at its home, because the peer takes the first position for that.</summary>
    protected static AgentMotion CaptureFirst(Agent agent, int state, bool isEnemy) =>
        AgentMotion.Capture(agent, state) is var motion && isEnemy && Vector3.Distance(agent.Home, agent.Position) > MaxHomeError ? motion with { Position = agent.Home } : motion;

    /// <summary>Sends a peer what it needs for a mirror. Master only.</summary>
    internal abstract void SendSpawnedData(PlayerRef reciever);

    protected override void Spawned()
    {
        if (!Runner!.IsMaster)
            StartRoutine(RequestSpawnedData());
    }

    /// <summary>Asks the master for the agent's data.</summary>
    protected abstract void SendDataRequest();

    /// <summary>Deals a hit on the master for a player, who gets the experience for a kill: with a projectile, a vehicle or a pet. Null if it is nobody's.</summary>
    public void HitFor(PlayerEntity? player, Action hit, bool isByBot = false)
    {
        hitOwner = (player.OrNull(), isByBot);
        hit();
        hitOwner = null;
    }

    /// <summary>The same without knock-back.</summary>
    public void HitFor(PlayerEntity? player, int damage) => HitFor(player, () => TakeDamageLPC(damage));

    /// <summary>Sends a hit without knock-back. Villagers take it from the master only.</summary>
    public abstract void TakeDamageLPC(int damage);

    /// <param name="kickDirection">Yaw of the knock-back, in degrees.</param>
    /// <param name="kickForce">Its speed, in blocks per second.</param>
    public abstract void TakeDamageForceLPC(int damage, float kickDirection, float kickForce);

    /// <summary>Master only.</summary>
    public abstract void ThrowLPC(Vector3 direction);

    /// <summary>Called on the master after a hard landing.</summary>
    internal void DieOfFall() => HitFor(null, (int)MaxHealth);

    /// <summary>Sends the health to the other peers. Master only.</summary>
    protected abstract void SendHealth();

    /// <summary>Shows the death on every peer, and starts the drops and the respawn. Master only.</summary>
    protected abstract void Die();

    /// <summary>Animation, sound and particles.</summary>
    protected abstract void ShowHit();

    protected void CreateView(Agent agent)
    {
        View = new AgentView(agent, Transform);
        View.Snap();
        if (agent.Home == default)
            agent.Home = agent.Position;
    }

    /// <summary>Applies a position that the master has sent.</summary>
    protected void CorrectPosition(Vector3 position)
    {
        if (LinkedAgent is not { } agent || Vector3.Distance(agent.Position, position) <= TeleportTolerance)
            return;
        agent.Position = agent.targetPoint = Agent.ClampToWorld(position);
        View.Snap();
    }

    /// <summary>Whether a hit may be sent. If the place forbids hits, the player is told with this text.</summary>
    protected bool CanSendHit(string refusal) => NetworkManager.IsReadyForRPC(this) && IsLinked && Agent.AllowsHitAt(Transform.Position, refusal);

    /// <summary>Whether a received hit counts.</summary>
    protected virtual bool AcceptsHit(int damage, CallInfo call) =>
        call.IsLocal || Agent.CanBeHurtAt(Transform.Position) && NetworkManager.CanHaveHitAgent(call, Transform.Position, damage);

    /// <summary>
    /// Applies a received hit. The peer that caused it has decided the amount; the master alone subtracts it, decides the death and grants
    /// the experience. Returns true if the hit counts and the agent survives it.
    /// </summary>
    protected bool ApplyHit(int damage, CallInfo call)
    {
        if (damage < 0 || LinkedAgent is not { isDead: false } agent || !AcceptsHit(damage, call))
            return false;
        var health = Health - damage;
        if (NetworkManager.IsMasterClient)
        {
            var receiver = FindExperienceReceiver(call);
            var attacker = hitOwner is { Player: null } ? null : receiver;
            if (health <= 0)
            {
                (agent.attackerPosition, agent.killer) = (null, attacker is null ? null : Runner!.GetAddressId(attacker.GetPlayer()));
                Die();
                receiver?.RecievePlayerExpLPC(KillExperience);
                return false;
            }
            agent.attackerPosition = BlockTickSystemMK2.Cause ?? attacker?.KnownPosition ?? agent.attackerPosition;
            agent.isHitByAccident = hitOwner is (null, false);
            attacker?.Provoke(agent);
            Health = health;
            SendHealth();
        }
        agent.damagedTime = Time.Now + HitSeconds;
        if (NetworkManager.AllowsEffect(call))
            ShowHit();
        return health > 0;
    }

    /// <summary>Applies a received hit with knock-back.</summary>
    protected void ApplyHit(int damage, float kickDirection, float kickForce, CallInfo call)
    {
        if (!ApplyHit(damage, call) || !CanBePushed)
            return;
        var agent = LinkedAgent!;
        agent.steadyPushes = agent.isSteady ? agent.steadyPushes + 1 : 0;
        agent.Kick(kickDirection, NetworkManager.LimitForce(call, kickForce) / Math.Max(agent.steadyPushes, 1));
    }

    /// <summary>In the adventure area, nobody could bring back a trader whom a car has pushed out of the shop.</summary>
    protected void ApplyThrow(Vector3 direction)
    {
        if (LinkedAgent is { } agent && CanBePushed && !WorldEntity.IsInsideAdventureArea(agent.Position))
            agent.Throw(direction);
    }

    /// <summary>Applies the health that the master has sent.</summary>
    protected void ApplyHealth(float health)
    {
        if (IsLinked)
            Health = Math.Min(health, MaxHealth);
    }

    /// <summary>Who gets the experience for a kill, also if it was an accident.</summary>
    PlayerEntity? FindExperienceReceiver(CallInfo call) => hitOwner?.Player ?? (PlayerEntity.GetPlayerByRef(call.Sender) is { } sender && sender.CanReach(Transform.Position, WitnessDistance)
        ? sender : PlayerEntity.GetClosestAlivePlayerToPoint(Transform.Position));

    /// <summary>A mirror needs the chunks, so it waits for the world.</summary>
    IEnumerator RequestSpawnedData()
    {
        while (!WorldEntity.IsGameReady)
            yield return null;
        var start = Time.Now;
        while (!IsLinked && Runner is { IsMaster: false })
        {
            yield return Wait.Until(() => PlayerEntity.Instance is not { } player || Vector3.DistanceSquared(player.Transform.Position, Transform.Position) is var distanceSq
                && (distanceSq <= NearDistanceSq || distanceSq <= FirstRequestDistanceSq + (Time.Now - start) * RequestDistanceSqPerSecond && (crowdRequests ??= new(300, 1200)).TryTake(1)));
            SendDataRequest();
            yield return Wait.Seconds(RequestRetrySeconds);
        }
    }
}
