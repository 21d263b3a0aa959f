using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Translations and rotations of a figure's bones, relative to the rest pose.</summary>
sealed class Pose
{
    readonly Transform[] bones;
    readonly Vector3[] restPositions;
    readonly Quaternion[] restRotations;
    readonly Vector3[] translations;
    readonly Quaternion[] rotations;
    readonly bool[] isAnimated;
    readonly Dictionary<string, int> boneIndices;

    /// <summary>Treats all descendants as bones, and their current local transforms as the rest pose.</summary>
    public Pose(Transform figure)
    {
        bones = [.. figure.SelfAndDescendants().Skip(1)];
        restPositions = Array.ConvertAll(bones, static bone => bone.LocalPosition);
        restRotations = Array.ConvertAll(bones, static bone => bone.LocalRotation);
        translations = new Vector3[bones.Length];
        rotations = new Quaternion[bones.Length];
        isAnimated = new bool[bones.Length];
        boneIndices = [];
        for (var i = 0; i < bones.Length; i++)
            boneIndices.TryAdd(bones[i].SceneObject.Name, i);
        ResetToRest();
    }

    /// <summary>Copies a pose of the same figure.</summary>
    public Pose(Pose other)
    {
        (bones, restPositions, restRotations, boneIndices) = (other.bones, other.restPositions, other.restRotations, other.boneIndices);
        translations = [.. other.translations];
        rotations = [.. other.rotations];
        isAnimated = [.. other.isAnimated];
    }

    public int FindBone(string bone) => boneIndices.GetValueOrDefault(bone, -1);

    public void ResetToRest()
    {
        Array.Clear(translations);
        Array.Fill(rotations, Quaternion.Identity);
    }

    public void Blend(int bone, bool isRotation, Vector3 value, float weight)
    {
        isAnimated[bone] = true;
        if (isRotation)
            rotations[bone] = Quaternion.Slerp(rotations[bone], Angles.FromEuler(value), weight);
        else
            translations[bone] = Vector3.Lerp(translations[bone], value, weight);
    }

    /// <summary>Blends towards another pose of the same figure.</summary>
    public void Blend(Pose other, float weight)
    {
        for (var i = 0; i < bones.Length; i++)
        {
            translations[i] = Vector3.Lerp(translations[i], other.translations[i], weight);
            rotations[i] = Quaternion.Slerp(rotations[i], other.rotations[i], weight);
        }
    }

    public void CopyTo(Pose other)
    {
        translations.CopyTo(other.translations, 0);
        rotations.CopyTo(other.rotations, 0);
    }

    /// <summary>Writes the pose to the bones that a clip has animated so far. Other children, such as attachments, are left alone.</summary>
    public void ApplyToBones()
    {
        for (var i = 0; i < bones.Length; i++)
        {
            if (!isAnimated[i] || !bones[i].SceneObject.Exists())
                continue;
            bones[i].LocalPosition = restPositions[i] + translations[i];
            bones[i].LocalRotation = restRotations[i] * rotations[i];
        }
    }
}
