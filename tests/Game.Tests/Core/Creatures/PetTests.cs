/*
 * Checks how tame animals follow, wait and keep out of places that are too small for them. Most
 * tests get a pet by command, wait until its state is Tamed, and only then build around it or move
 * the owner, since an animal that is not tame yet would not act as a pet. Positions are compared
 * with the player's cell from before the move, as relative coordinates in commands start from
 * where the player is at that time.
 */
using static Tamberlyn.Game.Tests.TestCreatures;

namespace Tamberlyn.Game.Tests.Core.Creatures;

public class PetTests : RealGameTest
{
    /// <summary>
    /// Looks the creature up again at each call, so a test sees the one that is listed for this
    /// kind at that moment.
    /// </summary>
    static Creature GetPet(string kind) => Player.PetList[kind].creature;

    /// <summary>
    /// The places are a dead-end tunnel one cell wide, a shaft 28 deep with a short side passage at
    /// its bottom, and a hut with a room of 3 by 3 cells behind a narrow door.
    /// </summary>
    [Theory]
    [InlineData("dog", "fill ~-3 ~ ~6 ~3 ~2 ~16 stone\nfill ~ ~ ~6 ~ ~1 ~15 air", "~ ~ ~12")]
    [InlineData("horse", "fill ~ ~-28 ~6 ~ ~-1 ~6 air\nfill ~ ~-28 ~7 ~ ~-27 ~9 air", "~ ~-28 ~6")]
    [InlineData("cow", "fill ~-2 ~ ~6 ~2 ~3 ~10 plankOak\nfill ~-1 ~ ~7 ~1 ~2 ~9 air\nfill ~ ~ ~6 ~ ~1 ~6 air", "~ ~ ~9")]
    public void A_pet_waits_outside_a_tunnel_shaft_or_hut_that_it_would_fill(string kind, string place, string inside)
    {
        EnterWorld();
        var start = PlayerCell;
        Drive($"pet {kind}\nwait-for creature-state {kind} = Tamed\n{place}\nteleport {inside}\nwait 6");
        var pet = GetPet(kind);
        // The entrances begin at z + 6, so a lower z than 5.5 means in front of them. For the
        // shaft, the pet may instead stay more than 8 above its owner, who is 28 down.
        Assert.True(pet.Position.Z < start.Z + 5.5f || pet.Position.Y > Player.Transform.Position.Y + 8, $"The {kind} is at {pet.Position}, and its owner at {Player.Transform.Position}");
        Drive($"teleport {start.X + 12} {start.Y} {start.Z}\nwait-for creature-distance {kind} < 5");
    }

    [Fact]
    public void A_crowd_that_somebody_brings_to_a_stable_displaces_nothing_that_lives_there()
    {
        EnterWorld();
        var origin = new Vector3Int(128, 64, 128);
        CreatureStats Create(string kind, string? owner = null) => new() { id = CreatureDataBase.Find(kind)!.id, position = (Vector3)origin, masterId = owner };
        var saved = new SavedInhabitants();
        // The list holds two more than the limit, with the stable's own pig and cow first. Both
        // must survive, so two of the guest's pigs are dropped. The cow has no owner and still
        // counts as not the guest's.
        saved.LoadCreatures(new() { Creatures = { [origin] = [Create("pig", "host"), Create("cow"), .. Enumerable.Range(0, SavedInhabitants.MaxPerChunk).Select(_ => Create("pig", "guest"))] } });
        var kept = saved.creatureSaveDictionary[origin];
        Assert.Equal((SavedInhabitants.MaxPerChunk, 2), (kept.Count, kept.Count(static stats => stats.masterId != "guest")));
    }

    [Fact]
    public void A_pet_that_was_left_behind_is_not_put_into_a_closed_hut_beside_its_owner()
    {
        EnterWorld();
        // The hut covers x + 24 to x + 29 and the owner stands right beside it at x + 30, so a pet
        // placed on the near side would be in the wall or the room.
        Drive("pet dog\nwait-for creature-state dog = Tamed\nfill ~24 ~ ~-5 ~29 ~2 ~5 stone\nfill ~25 ~ ~-4 ~28 ~1 ~4 air\nteleport ~30 ~ ~\nwait-for creature-distance dog < 10");
        Assert.True(GetPet("dog").Position.X > Player.Transform.Position.X - 0.6f);
    }

    [Theory]
    [InlineData("cow")]
    [InlineData("parrot")]
    public void A_tame_animal_whose_owner_is_away_waits_where_it_was_left(string kind)
    {
        EnterWorld();
        var animal = SpawnStill(kind, PlayerCell + Vector3Int.Forward * 2);
        var start = animal.Position;
        (animal.creatureStats.isTamed, animal.creatureStats.masterNick) = (true, "Tom");
        animal.ChangeState(CreatureSystem.idleState);
        Drive("wait 12");
        Assert.Equal(start, animal.Position);
    }

    [Fact]
    public void A_pet_follows_into_a_narrow_pen()
    {
        EnterWorld();
        var start = PlayerCell;
        Drive("pet cow\nwait-for creature-state cow = Tamed\nfill ~-2 ~ ~6 ~2 ~ ~14 fenceWood\nfill ~-1 ~ ~7 ~1 ~ ~13 air\nfill ~ ~ ~6 ~ ~ ~6 air\nteleport ~ ~ ~13");
        RunUntil(() => GetPet("cow").Position.Z > start.Z + 7);
    }

    [Fact]
    public void A_pet_leaves_a_small_hut_that_its_owner_builds_around_both()
    {
        EnterWorld();
        Drive("pet dog\nwait-for creature-state dog = Tamed");
        var (dog, hut) = (GetPet("dog"), PlayerCell);
        // Two cells ahead is the last row of the room, which spans z to z + 2, so the walls go up
        // around both.
        dog.Position = hut + Vector3Int.Forward * 2;
        Drive("wait 1\nfill ~-2 ~ ~-1 ~2 ~2 ~3 plankOak\nfill ~-1 ~ ~ ~1 ~1 ~2 air");
        RunUntil(() => dog.GetHorizontalDistance(hut + Vector3Int.Forward) > 2);
        // The second check makes sure that the dog stays outside and is not brought back in or
        // left in a wall.
        Drive("wait 3");
        Assert.True(dog.GetHorizontalDistance(hut + Vector3Int.Forward) > 2 && !dog.IsInsideBlocks(), $"The dog is at {dog.Position}, and the hut at {hut}");
    }

    [Fact]
    public void A_pet_keeps_its_distance_from_an_owner_who_walks_at_it()
    {
        EnterWorld();
        Drive("pet horse\nwait-for creature-state horse = Tamed\nwait 2");
        for (var i = 0; i < 3; i++)
        {
            Drive("aim-at horse\nkey W 0.6\nwait 1.5");
            Assert.InRange(GetPet("horse").GetHorizontalDistance(Player.Transform.Position), 1.8f, 5);
        }
    }

    [Fact]
    public void A_block_can_be_placed_where_a_pet_stands()
    {
        EnterWorld();
        Drive("give stone 5\npet dog\nwait-for creature-state dog = Tamed\nwait 3");
        var cell = GetPet("dog").Cell;
        // Aims at the top of the block under the dog, so that the stone goes into the very cell
        // where it stands.
        Drive($"aim {cell.X} {cell.Y - 1} {cell.Z} top\nclick right\nwait-for block {cell.X} {cell.Y} {cell.Z} = stone\nwait 0.5");
        Assert.False(GetPet("dog").IsInsideBlocks());
    }
}
