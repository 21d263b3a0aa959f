namespace Tamberlyn.SoundMaker;

/// <summary>Pitches as half-steps, where 60 is the middle C, written C4.</summary>
static class Pitch
{
    public static double Hertz(int pitch) => 440 * Math.Pow(2, (pitch - 69) / 12.0);

    /// <summary>Reads a name such as F#5 or Bb3.</summary>
    public static int Read(string name)
    {
        int at = Letter(name, out int step);
        return int.TryParse(name.AsSpan(at), out int octave)
            ? 12 * (octave + 1) + step
            : throw new FormatException($"\"{name}\" is no note; write it like F#5.");
    }

    /// <summary>Reads the letter with its sharp or flat and returns how many characters that took.</summary>
    public static int Letter(string name, out int step)
    {
        int letter = "C D EF G A B".IndexOf(name.Length > 0 ? name[0] : ' ');
        if (letter < 0 || name[0] == ' ')
            throw new FormatException($"\"{name}\" does not start with a note from A to G.");
        int sign = name.Length < 2 ? 0 : name[1] == '#' ? 1 : name[1] == 'b' ? -1 : 0;
        step = letter + sign;
        return sign == 0 ? 1 : 2;
    }
}
