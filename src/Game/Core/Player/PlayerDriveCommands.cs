/*
 * Ties the local player to the drive commands and values. Register gives each name a reader that
 * parses the arguments of its line at once and returns a delegate, which acts or reads the game
 * state later. Commands that take time are iterators: Teleport, Aim and Mine yield while they wait
 * for the game to catch up. Aim and Mine both turn the view through LookAt, and Teleport repeats
 * its move until IsGeneratedAround accepts the surroundings.
 */
using System.Collections;
using static Tamberlyn.Game.DriveArguments;

namespace Tamberlyn.Game;

/// <summary>Drive commands and values for the local player; tools/drives/README.md lists them.</summary>
static class PlayerDriveCommands
{
    /// <summary>Just above the bottom of a cell, relative to its center.</summary>
    static readonly Vector3 feetOffset = new(0, -0.49f, 0);

    /// <summary>
    /// Looked up at each access, so values registered before there is a player find the quickbar
    /// once it exists.
    /// </summary>
    static QuickbarView? Quickbar => LocalPlayer.Instance?.playerInterface.quickbarView;

    public static void Register()
    {
        DriveCommands.Register("teleport X Y Z", static line =>
        {
            // The cell is itself a delegate, called only when the command runs; a malformed
            // argument can fail while the line is still being read.
            var cell = line.Cell(1);
            return () => Teleport(cell());
        });
        DriveCommands.Register("aim X Y Z [top|bottom|+x|-x|+z|-z]", static line =>
        {
            // The face is optional: without a fourth argument the offset stays at default, and the
            // aim point is taken from the block's own shape instead.
            var (cell, offset) = (line.Cell(1), ReadFaceOffset(line, 4));
            return () => Aim(offset == default ? GetAimPoint(cell()) : cell() + offset);
        });
        DriveCommands.Register("mine X Y Z", static line =>
        {
            var cell = line.Cell(1);
            return () => Mine(cell());
        });
        DriveCommands.RegisterAction("end-arrival", static _ => static () => DriveArguments.Local.EndArrival());
        DriveCommands.RegisterAction("give ITEM [COUNT]", static line =>
        {
            // The count is 1 if omitted. The item's name is only looked up when the command runs.
            var (name, count) = (line.Word(1), line.Integer(2, 1));
            return () => Give(FindItemOrBlock(name), count);
        });
        DriveValues.Register("position", static () => PlayerEntity.Instance?.Transform.Position);
        DriveValues.Register("x", static () => PlayerEntity.Instance?.Transform.Position.X);
        DriveValues.Register("y", static () => PlayerEntity.Instance?.Transform.Position.Y);
        DriveValues.Register("z", static () => PlayerEntity.Instance?.Transform.Position.Z);
        // PlayerCell is not reached through the instance, so a null-conditional can't guard it and
        // the test stands in front.
        DriveValues.Register("cell", static () => PlayerEntity.Instance is null ? null : PlayerCell);
        DriveValues.Register("grounded", static () => PlayerEntity.Instance?.stateData.isGrounded);
        DriveValues.Register("move-state", static () => LocalPlayer.Instance?.controller?.playerMoveState);
        DriveValues.Register("health", static () => PlayerEntity.Instance?.stateData.health);
        DriveValues.Register("hunger", static () => PlayerEntity.Instance?.stateData.hunger);
        DriveValues.Register("thirst", static () => PlayerEntity.Instance?.stateData.thirst);
        DriveValues.Register("air", static () => PlayerEntity.Instance?.stateData.air);
        DriveValues.Register("level", static () => PlayerEntity.Instance?.GetLevel());
        // The pattern yields false rather than null while there is no player, so a script can wait
        // for it to become true.
        DriveValues.Register("loaded", static () => PlayerEntity.Instance is { Runner: not null, IsLoaded: true });
        DriveValues.Register("dead", static () => PlayerEntity.Instance?.isNetDied);
        RegisterValueOf("health-of", static player => player.stateData.health);
        RegisterValueOf("is-dead", static player => player.isNetDied);
        // The first match wins: a blocked player counts as blocked even if also a friend, and a
        // friend is not reported as asking.
        RegisterValueOf("relation", static player => PlayerSocialManager.Instance is var social
            && social.IsBlocked(player) ? "blocked" : social.IsFriend(player) ? "friend" : social.IsCandidate(player) ? "asking" : "stranger");
        DriveCommands.RegisterAction("friend ask|accept|remove|block USER-ID", static line =>
        {
            var (action, userId) = (line.Word(1), line.Word(2));
            // The switch runs while the line is read, so an unknown action is refused before
            // anything happens. For "ask", the player is searched for only on running, and First
            // throws if nobody in PlayerEntity.All has the id.
            return action switch
            {
                "ask" => () => PlayerSocialManager.SendFriendRequestLPC(PlayerEntity.All.First(player => player.Guid == userId)),
                "accept" => () => PlayerSocialManager.Instance.AcceptFriend(userId),
                "remove" => () => PlayerSocialManager.Instance.DeleteFriend(userId),
                "block" => () => PlayerSocialManager.Instance.Block(userId),
                _ => throw line.Error($"'{action}' is not a friend action"),
            };
        });
        DriveValues.Register("players", static () => SceneObject.FindAll<PlayerEntity>().Count());
        DriveValues.Register("held", static () => Describe(Quickbar?.GetActiveEntry()?.slot));
        DriveValues.Register("slot", static line =>
        {
            // Slots are counted from 1 in the command and from 0 in the array, so "slot 1" reads
            // entry 0.
            var number = line.Integer(1);
            return () => Describe(Quickbar?.quckbarEntryArray[number - 1]?.slot);
        });
    }

    /// <summary>Registers a value that is followed by a player's nickname.</summary>
    static void RegisterValueOf(string name, Func<PlayerEntity, object?> read) => DriveValues.Register(name, line =>
    {
        // Only the nickname is kept. The player is searched for at each read, so the value follows
        // players who come and go, and is null while nobody has that name.
        var nickname = line.Word(1);
        return () => PlayerEntity.GetPlayerByNick(nickname) is { } player ? read(player) : null;
    });

    /// <summary>
    /// Gives the name and count, such as "Stone 12" for twelve of an item named Stone, or null for
    /// a missing or empty slot.
    /// </summary>
    static string? Describe(Slot? slot) => slot?.baseData is { } data ? $"{data.Name} {slot.count}" : null;

    /// <summary>Replaces the content of the selected quickbar slot.</summary>
    internal static void Give(BaseData data, int count)
    {
        // Needs a local player with a quickbar and an active entry; the null-forgiving operators
        // check nothing.
        var quickbar = Local.playerInterface.quickbarView!;
        quickbar.GetActiveEntry()!.SetSlot(SlotProvider.Create(data, count));
        quickbar.UpdateQuickbar();
    }

    /// <summary>Puts the player's feet into the cell, facing +z, and waits until the chunks within reach are generated.</summary>
    internal static IEnumerator Teleport(Vector3Int cell)
    {
        // As this is an iterator, the exception comes when the first step is taken, not when
        // Teleport is called.
        if (BlockUtil.IsOutsideWorld(cell))
            throw new DriveException($"{cell} is outside the world");
        // Taken before the move, because the wait for guests at the end depends on the distance
        // covered.
        var start = Player.Transform.Position;
        // Repeated, because the player may be moved while the ground under it is missing.
        bool isGenerated;
        // The surroundings are checked before each move, so the loop ends only after a move that
        // began with generated chunks. If they become ready during a pass, one more pass puts the
        // player back in place.
        do
        {
            isGenerated = IsGeneratedAround(cell);
            Local.PerformTeleport((Vector3)cell + feetOffset);
            Local.StopMoving();
            while (Local.NeedTeleport)
                yield return null;
        }
        while (!isGenerated);
        // The transform is interpolated between ticks, so it arrives a little later. A player who is pushed out of a block never does.
        for (var deadline = Time.Now + 0.1f; Vector3.Distance(Player.Transform.Position, (Vector3)cell + feetOffset) > 0.1f && Time.Now < deadline;)
            yield return null;
        // The others follow a guest only as fast as it could travel.
        for (var arrival = Time.RealTimeSeconds + Vector3.Distance(start, Player.Transform.Position) / BodyPosition.MaxTravelSpeed; NetworkManager.IsClient && Time.RealTimeSeconds < arrival;)
            yield return null;
    }

    internal static bool IsGeneratedAround(Vector3Int cell)
    {
        // Both offsets on three axes make the eight corners of a cube 16 blocks wide: around x =
        // 100 they lie at 92 and 108. A corner outside the world counts as ready, since waiting
        // for it would never end; a missing chunk does not.
        int[] offsets = [-8, 8];
        return offsets.All(x => offsets.All(y => offsets.All(z => cell + new Vector3Int(x, y, z) is var corner
            && (BlockUtil.IsOutsideWorld(corner) || ChunkProvider.SafeGet(corner.X, corner.Y, corner.Z) is { isWasOnceCompleted: true }))));
    }

    static IEnumerator Aim(Vector3 target)
    {
        // The yield after turning gives the game a step with the new view before the caller goes
        // on.
        LookAt(target);
        yield return null;
    }

    internal static void LookAt(Vector3 target)
    {
        // Measured from the camera, not the feet. Normalizing makes Y the sine of the pitch, as
        // Asin needs. Yaw is 0 towards +z and 90 degrees towards +x: direction (1, 0, 0) gives
        // Atan2(1, 0).
        var direction = Vector3.Normalize(target - Local.camera!.Transform.Position);
        Local.ForceRotate(MathF.Atan2(direction.X, direction.Z) / Angles.ToRadians, MathF.Asin(direction.Y) / Angles.ToRadians);
    }

    /// <summary>A small block, such as a button, does not reach the center of its cell.</summary>
    static Vector3 GetAimPoint(Vector3Int cell) => BlockRaycast.GetAimBoxes(cell) is [var box, ..] ? box.posCorner + box.fullSize / 2 : cell;

    /// <summary>Keeps the crosshair on the cell and the left button down until its block is gone.</summary>
    static IEnumerator Mine(Vector3Int cell)
    {
        // Aims before pressing, so that the first blow doesn't land on whatever was in view
        // before. The yielded Aim is an iterator, which the runner has to step through.
        yield return Aim(GetAimPoint(cell));
        Input.FeedButton(0, isDown: true);
        // The aim is renewed on each pass, because the player or the block's aim box may change
        // meanwhile. Only air in the cell ends the loop.
        while (BlockUtil.IsNotAir(BlockProvider.Get(cell)))
            yield return Aim(GetAimPoint(cell));
        // The yield after the release lets the game see the button up before another command can
        // press it.
        Input.FeedButton(0, isDown: false);
        yield return null;
    }

    /// <summary>
    /// The switch binds tighter than the product, so the factor scales each unit vector. 0.49 stays
    /// just inside the face, which is 0.5 from the center: "top" of cell (3, 10, 5) is (3, 10.49,
    /// 5).
    /// </summary>
    static Vector3 ReadFaceOffset(DriveLine line, int index) => index >= line.Count ? default : 0.49f * line.Word(index) switch
    {
        "top" => Vector3.UnitY,
        "bottom" => -Vector3.UnitY,
        "+x" => Vector3.UnitX,
        "-x" => -Vector3.UnitX,
        "+z" => Vector3.UnitZ,
        "-z" => -Vector3.UnitZ,
        var word => throw line.Error($"'{word}' is not a face"),
    };
}
