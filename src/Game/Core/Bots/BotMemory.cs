namespace Tamberlyn.Game;

/// <summary>A bot's body and what its actions keep between steps. Except for the name, it is up to date only on the master.</summary>
public sealed class BotMemory(BotController bot) : Agent
{
    const float Speed = 3;

    public string name = "";

    /// <summary>The travel target; in a fight, the enemy's position.</summary>
    public Vector3 targetObjectPoint;
    public bool moveTargetReached;

    /// <summary>The next physics steps brake instead of steering.</summary>
    public bool isStanding = true;

    public bool isAgressive;
    public Transform? aggressionTarget;

    /// <summary>A duration: what is left of the fight.</summary>
    public float aggressionTimer;
    public float nextAttackTime;

    public int greetFrame;
    public float nextGreetingAvailable;

    /// <summary>When the current greeting ends.</summary>
    public float greetingTimer;

    /// <summary>A duration: how long it has stayed at <see cref="stuckPoint"/>.</summary>
    public float stuckTImer;
    public Vector3 stuckPoint;

    public override Vector3 Position { get; set; }
    public override float RotationY { get; set; }
    public override bool HasEntity => bot.Exists();
    public override Vector3 Size => bot.descriptor.entitySize;
    public override bool IsCanMove => true;
    public override bool IsOnGroundLife => true;
    public override float JumpHeight => 3;
    public override float WalkSpeed => Speed;
    public override float SwimSpeed => Speed;

    /// <summary>Far from all players it walks on the bare terrain.</summary>
    protected override bool NeedsGeneratedChunk => false;

    /// <summary>The lowest cell of that column which is open to the sky.</summary>
    public static Vector3Int GetSunCell(int x, int z) => new(x, LightGeneration.sunMap![LightGeneration.GetColumnIndex(x, z)], z);

    public static Vector3Int GetRandomSunCell() => GetSunCell(Random.Shared.Next(WorldConstants.WorldBlockSizeX), Random.Shared.Next(WorldConstants.WorldBlockSizeZ));

    /// <summary>Bots are simulated alike at every distance.</summary>
    public override void ApplyUpdateMode() { }

    public void ClearAggression() => (aggressionTarget, isAgressive, aggressionTimer, nextAttackTime) = (null, false, 0, 0);

    /// <param name="target">Null keeps the current enemy.</param>
    public void Hit(float direction, float force, float aggressionTime, Transform? target)
    {
        (aggressionTimer, aggressionTarget, isAgressive) = (aggressionTime, target ?? aggressionTarget, true);
        Kick(direction, force);
    }

    /// <summary>The travel target, moved halfway towards the bot until it is within that squared distance, at the surface.</summary>
    public Vector3 ClampTargetPointDistance(float distanceSqr)
    {
        var point = targetObjectPoint;
        while (Vector3.DistanceSquared(point, Position) > distanceSqr)
            point = (point + Position) / 2;
        var column = Vector3Int.CellOf(ClampToWorld(point));
        return point with { Y = GetSunCell(column.X, column.Z).Y };
    }

    public void StepPhysics()
    {
        // Trees and houses appear around it when its chunk is generated.
        TryLeaveBlocks();
        UpdateSwimState();
        Move(isStanding);
        DoPhysics();
    }
}
