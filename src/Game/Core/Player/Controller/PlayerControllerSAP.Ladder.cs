namespace Tamberlyn.Game;

public sealed partial class PlayerControllerSAP
{
    /// <summary>The player climbs only if at least this fraction of the movement is towards or away from the ladder (a cosine).</summary>
    const float STAIR_INTERACTION_ANGLE = 0.9f;

    /// <summary>The ladder block's rotation.</summary>
    byte ladderSide;

    /// <summary>The player walked onto a ladder that goes on below, and climbs down it for as long as the movement lasts.</summary>
    bool isClimbingDown;

    bool IsLadderBelow => IsLadder(Vector3Int.CellOf(Transform.Position) + Vector3Int.Down);

    /// <summary>Enters the ladder state on reaching a ladder, and leaves it afterwards.</summary>
    void ChangeStairMoveState()
    {
        var cell = Vector3Int.CellOf(Transform.Position);
        var isOnLadder = FindLadder(cell) || FindLadder(cell + Vector3Int.Up);
        if (isOnLadder && playerMoveState == PlayerMoveState.Walk)
        {
            playerMoveState = PlayerMoveState.Stair;
            isClimbingDown = playerStateData.isGrounded && IsLadderBelow;
        }
        else if (!isOnLadder && playerMoveState == PlayerMoveState.Stair)
            playerMoveState = PlayerMoveState.Walk;
    }

    bool FindLadder(Vector3Int cell)
    {
        var (id, state) = BlockProvider.GetRotationWXYZAndBlockIgnorePerlin(cell.X, cell.Y, cell.Z);
        if (BlockDataBase.Get(id) is not { collider: BlockCollider.Stair })
            return false;
        ladderSide = state;
        return true;
    }

    static bool IsLadder(Vector3Int cell) => BlockDataBase.Get(BlockProvider.GetIgnorePerlin(cell)) is { collider: BlockCollider.Stair };

    /// <summary>
    /// Moving towards the ladder climbs up, moving away or crouching climbs down, and jumping slides down. Sideways movement is unchanged.
    /// </summary>
    void Climb(ref Vector3 displacement)
    {
        var towards = ladderSide switch { 0 => -displacement.Z, 1 => -displacement.X, 2 => displacement.Z, 3 => displacement.X, _ => 0 };
        var threshold = STAIR_INTERACTION_ANGLE * displacement.Length();
        isClimbingDown &= displacement != default;
        if (IsCrouchRequested && (!playerStateData.isGrounded || IsLadderBelow) || isClimbingDown && MathF.Abs(towards) > threshold)
        {
            velocity.Y = -playerConfigData.stairSpeed * deltaPhys;
            playerStateData.isJumping = false;
            displacement = GetStepToCellCenter();
        }
        else if (MathF.Abs(towards) > threshold)
        {
            velocity.Y = MathF.Sign(towards) * playerConfigData.stairSpeed * deltaPhys;
            playerStateData.isJumping = false;
            if (!playerStateData.isGrounded)
                displacement = towards > 0 && calc.isHitTop ? GetStepToCellCenter() : default;
        }
        else
            velocity.Y = playerStateData.isJumping ? playerConfigData.stairGravity * deltaPhys : 0;
    }

    /// <summary>Climbing starts at the edge of the ladder's cell, but the player's box fits through a one-cell opening only near its center.</summary>
    Vector3 GetStepToCellCenter()
    {
        var offset = (Vector3Int.CellOf(Transform.Position) - Transform.Position) with { Y = 0 };
        var maxStep = new Vector3(playerConfigData.stairSpeed * deltaPhys);
        return Vector3.Clamp(offset, -maxStep, maxStep);
    }
}
