/*
 * Joins the recipe lists of the families into one list, built once, whose order is also that of
 * the listing and the report.
 */
namespace Tamberlyn.SoundMaker;

/// <summary>Every sound of the game by its name.</summary>
static class SoundCatalog
{
    public static IReadOnlyList<Recipe> Sounds { get; } =
    [
        .. BlockSounds.All,
        .. InterfaceSounds.All,
        .. PlayerSounds.All,
        .. CreatureSounds.All,
        .. UseSounds.All,
        .. WeaponSounds.All,
        .. VehicleSounds.All,
        .. FireSounds.All,
        .. BlastSounds.All,
        .. AmbienceSounds.All,
        .. Pieces.All,
    ];
}
