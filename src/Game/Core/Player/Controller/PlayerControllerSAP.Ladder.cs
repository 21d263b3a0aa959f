namespace Tamberlyn.Game;

public sealed partial class PlayerControllerSAP
{
    /// <summary>The player climbs only if at least this fraction of the movement is towards or away from the ladder (a cosine).</summary>
    const float STAIR_INTERACTION_ANGLE = 0.9f;

    /// <summary>The direction from a ladder to the wall behind it, by the ladder block's rotation.</summary>
    static readonly Vector3Int[] _WallDirections = [Vector3Int.Back, Vector3Int.Left, Vector3Int.Forward, Vector3Int.Right];

    /// <summary>The last ladder found, and the direction to the wall behind it.</summary>
    Vector3Int ladderCell, wallDirection;

    /// <summary>The player walked onto a ladder that goes on below, and climbs down it for as long as the movement lasts.</summary>
    bool isClimbingDown;

    /// <summary>The player stepped into the opening above a ladder, and is pulled to the ladder until the feet are on it.</summary>
    bool isEnteringFromAbove;

    /// <summary>The player climbed up out of the opening that is still below the feet, and may walk away across it.</summary>
    bool hasClimbedOut;

    bool IsLadderBelow => IsLadder(Vector3Int.CellOf(Transform.Position) + Vector3Int.Down);

    /// <summary>Enters the ladder state on reaching a ladder, and leaves it afterwards.</summary>
    void ChangeStairMoveState()
    {
        var cell = Vector3Int.CellOf(Transform.Position);
        var isOnLadder = FindLadder(cell) || FindLadder(cell + Vector3Int.Up);
        var isAboveLadder = !isOnLadder && playerMoveState is PlayerMoveState.Walk or PlayerMoveState.Stair && FindLadderInOpening(cell + Vector3Int.Down);
        hasClimbedOut &= isAboveLadder;
        isEnteringFromAbove = isAboveLadder && (isEnteringFromAbove || playerStateData.isGrounded && IsSteppingDown());
        isOnLadder |= isEnteringFromAbove;
        if (isOnLadder && playerMoveState == PlayerMoveState.Walk)
        {
            playerMoveState = PlayerMoveState.Stair;
            isClimbingDown = isEnteringFromAbove || playerStateData.isGrounded && IsLadderBelow
                && (IsShaft() || GetDirection() is { } direction && MathF.Abs(Vector3.Dot(direction, wallDirection)) > STAIR_INTERACTION_ANGLE);
        }
        else if (!isOnLadder && playerMoveState == PlayerMoveState.Stair)
        {
            playerMoveState = PlayerMoveState.Walk;
            hasClimbedOut = isAboveLadder;
        }
    }

    bool FindLadder(Vector3Int cell)
    {
        var (id, state) = BlockProvider.GetRotationWXYZAndBlockIgnorePerlin(cell.X, cell.Y, cell.Z);
        if (BlockDataBase.Get(id) is not { collider: BlockCollider.Stair })
            return false;
        (ladderCell, wallDirection) = (cell, state < _WallDirections.Length ? _WallDirections[state] : default);
        return true;
    }

    static bool IsLadder(Vector3Int cell) => BlockDataBase.Get(BlockProvider.GetIgnorePerlin(cell)) is { collider: BlockCollider.Stair };

    /// <summary>Finds the ladder that leads down from an opening in the floor: in this cell, or in the next one if the opening is two cells deep.</summary>
    bool FindLadderInOpening(Vector3Int cell)
    {
        if (FindLadder(cell))
            return HasRoomBelow(cell);
        foreach (var direction in _WallDirections)
            if (FindLadder(cell + direction) && wallDirection == direction)
                return HasRoomBelow(cell) && HasRoomBelow(ladderCell) && IsShaft();
        return false;
    }

    /// <summary>Whether the player would sink into the floor in the middle of this column.</summary>
    bool HasRoomBelow(Vector3Int column) => HasRoomAt(new Vector3(column.X, Transform.Position.Y - 0.05f, column.Z), size.Y);

    /// <summary>Whether there is floor in front of the ladder, at most two cells away. There is none in front of a ladder at the outside of a roof.</summary>
    bool IsShaft()
    {
        var front = (Vector3)(ladderCell - wallDirection) with { Y = Transform.Position.Y };
        return HasGroundBelow(front) || HasGroundBelow(front - wallDirection);
    }

    /// <summary>Whether a player who stands at the edge of the opening above a ladder wants to climb down.</summary>
    bool IsSteppingDown()
    {
        var approach = GetDirection() is { } direction ? Vector3.Dot(direction, ladderCell - Transform.Position) : 0;
        return IsCrouchRequested ? approach >= 0 : approach > 0 && !hasClimbedOut && IsShaft();
    }

    /// <summary>
    /// Moving towards the ladder climbs up, moving away or crouching climbs down, and jumping slides down. Sideways movement is unchanged.
    /// </summary>
    void Climb(ref Vector3 displacement)
    {
        var towards = Vector3.Dot(displacement, wallDirection);
        var threshold = STAIR_INTERACTION_ANGLE * displacement.Length();
        var isAtBottom = playerStateData.isGrounded && !isEnteringFromAbove && !IsLadderBelow;
        // At the bottom the player walks on, but climbs up again only after letting go of the key.
        isClimbingDown &= isEnteringFromAbove || displacement != default && (!isAtBottom || towards > threshold);
        if (IsCrouchRequested && !isAtBottom || isClimbingDown)
        {
            displacement = GetStepToLadder();
            // In an opening of two cells, the player reaches the ladder before climbing down.
            var cell = Vector3Int.CellOf(Transform.Position);
            velocity.Y = cell.X == ladderCell.X && cell.Z == ladderCell.Z ? -playerConfigData.stairSpeed * deltaPhys : 0;
            playerStateData.isJumping = false;
        }
        else if (MathF.Abs(towards) > threshold)
        {
            velocity.Y = MathF.Sign(towards) * playerConfigData.stairSpeed * deltaPhys;
            playerStateData.isJumping = false;
            if (!playerStateData.isGrounded)
                displacement = towards > 0 && calc.isHitTop ? GetStepToLadder() : default;
        }
        else
            velocity.Y = playerStateData.isJumping ? playerConfigData.stairGravity * deltaPhys : 0;
    }

    /// <summary>Climbing starts at the edge of the ladder's cell, but the player's box fits through a one-cell opening only near its center.</summary>
    Vector3 GetStepToLadder()
    {
        var offset = (ladderCell - Transform.Position) with { Y = 0 };
        var maxStep = new Vector3(playerConfigData.stairSpeed * deltaPhys);
        return Vector3.Clamp(offset, -maxStep, maxStep);
    }
}
