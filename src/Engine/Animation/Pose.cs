using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Translations and rotations of a figure's bones, relative to the rest pose.</summary>
sealed class Pose
{
    readonly Transform[] bones;
    readonly Vector3[] restPlaces;
    readonly Quaternion[] restTurns;
    readonly Vector3[] moves;
    readonly Quaternion[] turns;
    readonly bool[] isMoved;
    readonly Dictionary<string, int> indexes;

    /// <summary>Treats all descendants as bones, and their current local transforms as the rest pose.</summary>
    public Pose(Transform figure)
    {
        bones = [.. figure.SelfAndBelow().Skip(1)];
        restPlaces = Array.ConvertAll(bones, static bone => bone.LocalPosition);
        restTurns = Array.ConvertAll(bones, static bone => bone.LocalRotation);
        moves = new Vector3[bones.Length];
        turns = new Quaternion[bones.Length];
        isMoved = new bool[bones.Length];
        indexes = [];
        for (var i = 0; i < bones.Length; i++)
            indexes.TryAdd(bones[i].SceneObject.Name, i);
        Rest();
    }

    /// <summary>Copies a pose of the same figure.</summary>
    public Pose(Pose other)
    {
        (bones, restPlaces, restTurns, indexes) = (other.bones, other.restPlaces, other.restTurns, other.indexes);
        moves = [.. other.moves];
        turns = [.. other.turns];
        isMoved = [.. other.isMoved];
    }

    public int Find(string bone) => indexes.GetValueOrDefault(bone, -1);

    public void Rest()
    {
        Array.Clear(moves);
        Array.Fill(turns, Quaternion.Identity);
    }

    public void Blend(int bone, bool isTurn, Vector3 value, float weight)
    {
        isMoved[bone] = true;
        if (isTurn)
            turns[bone] = Quaternion.Slerp(turns[bone], Angles.FromEuler(value), weight);
        else
            moves[bone] = Vector3.Lerp(moves[bone], value, weight);
    }

    /// <summary>Blends towards another pose of the same figure.</summary>
    public void Blend(Pose other, float weight)
    {
        for (var i = 0; i < bones.Length; i++)
        {
            moves[i] = Vector3.Lerp(moves[i], other.moves[i], weight);
            turns[i] = Quaternion.Slerp(turns[i], other.turns[i], weight);
        }
    }

    public void CopyTo(Pose other)
    {
        moves.CopyTo(other.moves, 0);
        turns.CopyTo(other.turns, 0);
    }

    /// <summary>Writes the pose to the bones that a clip has animated so far. Other children, such as attachments, are left alone.</summary>
    public void Show()
    {
        for (var i = 0; i < bones.Length; i++)
        {
            if (!isMoved[i] || !bones[i].SceneObject.Exists())
                continue;
            bones[i].LocalPosition = restPlaces[i] + moves[i];
            bones[i].LocalRotation = restTurns[i] * turns[i];
        }
    }
}
