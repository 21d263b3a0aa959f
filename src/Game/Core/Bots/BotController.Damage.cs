using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Hits, death and respawn. The peer that causes a hit decides the amount; the master alone subtracts it.</summary>
public sealed partial class BotController
{
    /// <summary>Every peer sets it at the death, so that a new master respawns the bot too.</summary>
    float respawnTime;

    bool CanBeHurt => WorldEntity.Instance is { modeData.noPvP: false } && !WorldEntity.IsInsideAdventureArea(Vector3Int.CellOf(Transform.Position));

    /// <param name="kickDirection">Yaw of the knock-back, in degrees.</param>
    /// <param name="isPlayerAttack">The bot then turns on the local player.</param>
    public void TakeDamageForceCharacterLPC(int damage, float kickDirection, float kickForce, bool isPlayerAttack)
    {
        if (!NetworkManager.IsReadyForRPC(this))
            return;
        if (CanBeHurt)
            RPC_TakeDamageForceCharacter(damage, kickDirection, kickForce, isPlayerAttack);
        else if (isPlayerAttack)
            LocalPlayer.Instance?.playerInterface.privateMessageView.SendPrivateMessage(LocalizationManager.GetLocalizeData().cantHitCharacterAdventure);
    }

    /// <summary>Brings the bot back at a random place, with full health. Master only.</summary>
    public void RespawnBot()
    {
        memory.Position = BotsSystem.FindSpawnPosition();
        memory.moveVelocity = memory.worldVelocity = default;
        memory.ClearAggression();
        BotMove.ForceReachTarget(memory);
        view?.Snap();
        RPC_SetCharacterCurrentHealth(descriptor.baseHealth);
    }

    [RemoteCall(To.All, From = From.Anyone, Rate = Rate.Frequent)]
    private partial void RPC_TakeDamageForceCharacter(int damage, float kickDirection, float kickForce, bool playerAttack);

    [RemoteCall(To.All, From = From.Master, Rate = Rate.Crowd)]
    private partial void RPC_DyingCharacter();

    [RemoteCall(To.All, From = From.Master, Rate = Rate.Crowd)]
    private partial void RPC_SetCharacterCurrentHealth(int health);

    void OnRPC_TakeDamageForceCharacter(int damage, float kickDirection, float kickForce, bool playerAttack, CallInfo call)
    {
        if (stateData.IsDead || !CanBeHurt || damage < 0 || !NetworkManager.CanHaveHitAgent(call, Transform.Position, damage))
            return;
        var attacker = PlayerEntity.GetPlayerByRef(call.Sender);
        if (NetworkManager.IsMasterClient)
        {
            if (damage >= stateData.health)
            {
                RPC_DyingCharacter();
                AnnounceDeath((playerAttack ? null : FindAttackerTitle()) ?? attacker?.Nickname, call.Sender);
                return;
            }
            RPC_SetCharacterCurrentHealth(stateData.health - damage);
            memory.greetingTimer = 0;
            memory.Hit(kickDirection, NetworkManager.LimitForce(call, kickForce), descriptor.AggressionTime, playerAttack ? attacker?.Transform : null);
        }
        if (NetworkManager.AllowsEffect(call))
            ShowDamage();
    }

    void OnRPC_DyingCharacter()
    {
        if (stateData.IsDead)
            return;
        SetHealth(0);
        ShowDeath();
    }

    void OnRPC_SetCharacterCurrentHealth(int health) => SetHealth(health);

    void SetHealth(int health)
    {
        var wasDead = stateData.IsDead;
        stateData.health = Math.Clamp(health, 0, descriptor.baseHealth);
        if (stateData.IsDead == wasDead)
            return;
        respawnTime = Time.Now + descriptor.respawnTime;
        SetDeadPose(stateData.IsDead);
    }

    void AnnounceDeath(string? killer, PlayerRef sender)
    {
        if (killer is null)
            Log.Error($"Cant find player: {sender} to add exp");
        else
            NetworkManager.LPC_SendDeathMessageEvent(memory.name, killer, PlayerEntity.DeathCause.Murder);
    }

    /// <summary>The master sends the hits of creatures and villagers, so the nearest one that is after this bot is taken as the attacker.</summary>
    string? FindAttackerTitle() => CreatureSystem.AllActiveCreatures.Concat<Agent>(CharacterSystem.AllActiveCharacters)
        .Where(agent => agent.targetBot == this).MinBy(agent => Vector3.DistanceSquared(agent.Position, memory.Position)) switch
    {
        Creature creature => creature.CreatureData.GetTranslatedTitle(),
        Character character => character.data.GetTranslatedTitle(),
        _ => null,
    };
}
