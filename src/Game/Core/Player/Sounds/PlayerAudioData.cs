/*
 * Holds the clip variants of each player sound, loaded by field initializers whenever an instance
 * is created.
 */
namespace Tamberlyn.Game;

/// <summary>The sounds of a player, each with its variants.</summary>
public sealed class PlayerAudioData
{
    public readonly AudioClip[] attack = Load("attack"), damage = Load("damage"), underwaterDamage = Load("underwater_damage"),
        underwaterBubble = Load("underwater_bubble"), eat = Load("eat"), drink = Load("drink"), drop = Load("drop"), pickUp = Load("pick_up"),
        fall = Load("fall"), splash = Load("splash"), swim = Load("swim"), death = Load("death"),
        level = BlockContent.LoadSoundVariants("Sounds/Interface/level_up");

    /// <summary>
    /// Prefixes the folder: "eat" loads "Sounds/Player/eat". The level sound lies elsewhere, so it
    /// bypasses this.
    /// </summary>
    static AudioClip[] Load(string name) => BlockContent.LoadSoundVariants("Sounds/Player/" + name);
}
