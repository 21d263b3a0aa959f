/*
 * Holds the scripts that SoundReport plays and measures, in the order in which it runs them. A
 * preparation runs once, while a play script is repeated until the recording is long enough, so it
 * has to restore what it uses up: Mining refills its wall, Building clears its planks, and the
 * explosion rebuilds its floor. The world carries over from scene to scene. Building and Fight use
 * the hall that Mining hollows out, Under water floods the cave in which the scene before left the
 * player, and weather stays until a later scene changes it. Keep this in mind when moving or
 * removing entries.
 */
namespace Tamberlyn.Game.Benchmarks;

/// <summary>A situation whose sound is measured.</summary>
/// <param name="Preparation">Drive lines that run before the recording.</param>
/// <param name="Play">Drive lines that are repeated during the recording.</param>
/// <param name="HasMusic">Whether music plays throughout. In the game it pauses between tracks.</param>
sealed record SoundScene(string Name, string Preparation, string Play, bool HasMusic = true)
{
    /// <summary>
    /// Walks forward, jumps, turns, walks backward and turns back. The two turns cancel out, so the
    /// player looks the same way after each repetition, however often a recording runs it. The line
    /// break at the end is needed, because the thunderstorm scene joins this text to itself and the
    /// next command would otherwise end up on the same line.
    /// </summary>
    const string Walk = "key W 1.5\nkey Space\nlook 400 0 0.3\nkey S 1.5\nlook -400 0 0.3\n";

    /// <summary>In <see cref="SoundReport.World"/>, one after the other.</summary>
    public static readonly SoundScene[] All =
    [
        new("Forest by day", "teleport ~ ~ ~", Walk),
        new("Forest, no music", "", Walk, HasMusic: false),
        new("Forest by night", "console \"night\"", Walk),
        new("Rain", "console \"day\"\nweather rain\nwait-for ambience = rain\nwait 1", Walk),
        new("Thunderstorm", "weather thunderstorm\nwait-for ambience = storm\nwait 1", "lightning ~10 ~ ~10\n" + Walk + Walk),
        new("Explosion in the storm", "give stone", """
            fill 80 90 80 110 90 110 stone
            fill 80 91 80 110 97 110 air
            teleport 95 91 95
            set-block 95 91 99 dynamite
            aim 95 91 99
            click right
            wait-for block 95 91 99 = dynamiteTriggered
            key S 2
            wait-for block 95 91 99 = air
            wait 3
            console "heal"
            """),
        new("Mining", """
            weather none
            fill 40 90 40 70 90 70 stone
            fill 40 91 40 70 96 70 stone
            fill 41 91 41 69 96 69 air
            teleport 55 91 55
            give pickIron
            """, """
            fill ~-2 ~ ~2 ~2 ~1 ~2 stone
            mine ~-2 ~1 ~2
            mine ~-1 ~1 ~2
            mine ~ ~1 ~2
            mine ~1 ~1 ~2
            mine ~2 ~1 ~2
            mine ~ ~ ~2
            """),
        new("Building", "weather none\nteleport 55 91 55\ngive plankOak 100", """
            aim ~ ~-1 ~2 top
            click right
            wait 0.4
            aim ~1 ~-1 ~2 top
            click right
            wait 0.4
            fill ~-2 ~ ~2 ~2 ~1 ~2 air
            """),
        new("Fight", "fill 41 91 41 69 96 69 air\ngive swordIron", """
            teleport 55 91 55
            console "heal"
            spawn brownBear 55 91 60
            wait-for creatures > 0
            fight
            """),
        new("Village", "weather none\ngoto-village\nwait 2", Walk),
        new("Cave", """
            fill 128 20 120 132 23 150 air
            set-block 128 21 125 torch 1
            teleport 130 20 122
            wait-for ambience = cave
            """, "key W 1\nkey S 1\n"),
        new("Under water", "fill 128 20 120 132 23 150 water\nwait-for ambience = underwater", "key W 1\nconsole \"heal\"\n"),
        new("Driving", """
            fill 60 100 60 180 100 180 stone
            fill 60 101 60 180 104 180 air
            teleport 120 101 70
            vehicle roadster 120 101 73
            wait-for vehicles = 1
            enter-vehicle
            """, "press W\nkey A 2\nkey D 2\nrelease W"),
    ];
}
