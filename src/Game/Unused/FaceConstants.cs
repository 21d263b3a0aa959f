namespace Tamberlyn.Game;

/// <summary>The face directions of a block, and a sample triangle.</summary>
public static class FaceConstants
{
    public enum FaceDirection { Left, Right, Down, Top, Back, Front }

    public static FaceDirection[] FaceDirections => Enum.GetValues<FaceDirection>();

    public static List<Vector3> OneTriangle => [new(0.5f, 0.5f, 0.5f), new(-0.5f, 0.5f, 0.5f), new(0.5f, -0.5f, 0.5f)];
}
