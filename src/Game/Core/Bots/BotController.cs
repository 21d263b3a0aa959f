using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>The networked object of a computer-controlled player. So far it has only what creatures need of a target.</summary>
public sealed partial class BotController : NetworkBehaviour
{
    public PlayerStateData stateData = new();

    public void TakeDamageForceCharacterLPC(int damage, float kickDirection, float kickForce, bool isPlayerAttack) => stateData.health = Math.Max(stateData.health - damage, 0);

    protected override void Spawned() => BotsSystem.Bots.Add(this);

    protected override void Despawned() => BotsSystem.Bots.Remove(this);
}
