/*
 * Derives the living state from health, so exactly zero counts as dead.
 */
namespace Tamberlyn.Game;

public sealed partial class CreatureStats
{
    public bool IsAlive => health > 0;
}
