using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>The networked scene object of an active villager.</summary>
public sealed partial class CharacterEntity : NetworkBehaviour
{
    public Character character = new();

    public void TakeDamageForceCharacterLPC(int damage, float kickDirection, float kickForce) => character.TakeDamageCharacterLPC(damage);
}
