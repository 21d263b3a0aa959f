using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>The networked scene object of an active villager.</summary>
public sealed partial class CharacterEntity : NetworkBehaviour
{
    public Character character = new();
}
