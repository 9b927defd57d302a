/*
 * Holds the words by which a drawing is asked for or changed, and the SF Symbols name for each
 * subject that can be drawn. A subject's key is a row of separate words and not a phrase: "bear"
 * alone is enough for the teddy bear. They have to be compared as whole words, or "car" would
 * already be found in "carrot", which stands further up. No word is in two rows, so their order
 * decides nothing. Changes are told by several lists, since Italian glues the pronoun to the verb
 * and English does not.
 */
#pragma once

#include "language/vocabulary/phrase.h"

/// What the pen can draw, and how a change of a drawing is asked for.
namespace vebo::V {

/// Each of the words names the symbol.
inline constexpr Meaning<const char *> drawingSubjects[] = {
    {"gatto gatta micio gattino cat kitten kitty", "cat.fill"},
    {"cane cagnolino cucciolo dog puppy", "dog.fill"},
    {"uccello uccellino passero bird", "bird.fill"},
    {"pesce pesciolino fish", "fish.fill"},
    {"coniglio lepre coniglietto rabbit bunny hare", "hare.fill"},
    {"tartaruga turtle tortoise", "tortoise.fill"},
    {"lucertola geco lizard gecko", "lizard.fill"},
    {"formica ant", "ant.fill"},
    {"coccinella ladybug", "ladybug.fill"},
    {"zampa impronta paw pawprint", "pawprint.fill"},
    {"orsetto peluche teddy bear orso", "teddybear.fill"},
    {"albero tree", "tree.fill"},
    {"foglia leaf", "leaf.fill"},
    {"fiore fiorellino flower", "camera.macro"},
    {"carota carrot", "carrot.fill"},
    {"sole sun", "sun.max.fill"},
    {"luna moon", "moon.fill"},
    {"nuvola cloud", "cloud.fill"},
    {"fiocco neve snowflake snow", "snowflake"},
    {"fulmine lampo lightning bolt", "bolt.fill"},
    {"fuoco fiamma fire flame", "flame.fill"},
    {"goccia drop", "drop.fill"},
    {"montagna montagne mountain mountains", "mountain.2.fill"},
    {"stella star", "star.fill"},
    {"cuore heart", "heart.fill"},
    {"faccina sorriso smile smiley face", "face.smiling"},
    {"persona omino uomo person man people", "figure.stand"},
    {"casa casetta house home", "house.fill"},
    {"palazzo edificio building city", "building.2.fill"},
    {"tenda tent", "tent.fill"},
    {"auto macchina automobile car", "car.fill"},
    {"bici bicicletta bike bicycle", "bicycle"},
    {"aereo aeroplano airplane plane", "airplane"},
    {"barca barchetta veliero boat sailboat", "sailboat.fill"},
    {"nave traghetto ship ferry", "ferry.fill"},
    {"autobus bus", "bus.fill"},
    {"treno tram train", "tram.fill"},
    {"ombrello umbrella", "umbrella.fill"},
    {"regalo pacco gift present", "gift.fill"},
    {"torta cake", "birthday.cake.fill"},
    {"tazza caffe cup coffee", "cup.and.saucer.fill"},
    {"chitarra guitar", "guitars.fill"},
    {"nota musica music note", "music.note"},
    {"lampadina idea lightbulb bulb", "lightbulb.fill"},
    {"libro book", "book.fill"},
    {"matita pencil", "pencil"},
    {"chiave key", "key.fill"},
    {"lucchetto lock", "lock.fill"},
    {"campana campanella bell", "bell.fill"},
    {"coppa trofeo trophy", "trophy.fill"},
    {"corona crown", "crown.fill"},
    {"bandiera flag", "flag.fill"},
    {"mondo globo terra world globe earth", "globe"},
    {"occhiali glasses", "eyeglasses"},
    {"maglietta tshirt shirt", "tshirt.fill"},
    {"joystick controller gamepad", "gamecontroller.fill"},
    {"computer portatile laptop", "laptopcomputer"},
    {"forbici scissors", "scissors"},
    {"pennello brush paintbrush", "paintbrush.fill"},
    {"martello hammer", "hammer.fill"},
    {"palloncino balloon", "balloon.fill"},
};

/// Italian imperatives, to which a pronoun may be glued.
inline constexpr Phrase changeVerbs[] = {
    "rendi", "fai", "fa", "aggiungi", "metti", "togli", "rimuovi", "colora", "cambia", "migliora",
    "sistema", "ridisegna", "rifai", "ingrandisci", "rimpicciolisci", "trasforma", "sostituisci",
    "correggi", "aggiusta", "riempi", "da",
};

/// Alone it asks for a new drawing, and with a pronoun for a change.
inline constexpr Phrase changeVerbsWithPronoun[] = {"disegna"};

// Glued to a verb they stand for the drawing: "rendi" and "lo" make "rendilo", and "disegna" and
// "lo" make "disegnalo". "aggiungigli" ends in "li" as well as in "gli", but only without "gli" is
// the verb "aggiungi" left whole.
inline constexpr Phrase pronounsForADrawing[] = {"gli", "lo", "la", "li", "le"};
// These can be glued on too, but don't stand for the drawing: "disegnami un gatto" is "draw me a
// cat", which asks for a new one.
inline constexpr Phrase otherPronouns[] = {"ne", "mi"};

/// Verbs that change as their pronoun is glued on.
inline constexpr Phrase changeIt[] = {
    "dagli", "dalle", "fallo", "falla", "falli", "falle", "rifallo", "rifalla",
};

// English verbs are here and not in `changeVerbs`, as their pronoun is a word of its own: "make it
// bigger". Words without any verb are here too, such as "piu" and "bigger", because a change is
// often asked for with no more than that.
inline constexpr Phrase changeOpenings[] = {
    "piu", "meno", "ancora", "riprova",
    "make", "add", "remove", "color", "colour", "change", "improve", "fix", "redo", "redraw",
    "give", "put", "more", "less", "again", "try", "turn", "bigger", "smaller", "replace",
};

// "it" and "them" do here what the glued pronouns do in Italian, which is why no Italian pronoun
// is among these words.
inline constexpr Phrase theDrawing[] = {
    "disegno", "immagine", "illustrazione",
    "it", "them", "drawing", "picture", "illustration",
};

// Narrower than the verbs alone: "aggiungi" and "add" are also in the lists above, and only the
// article behind them makes it one more thing. All forms of the article are needed, since "add a"
// as whole words doesn't cover "add an".
inline constexpr Phrase addOne[] = {
    "aggiungi un", "aggiungi uno", "aggiungi una",
    "add a", "add an",
};

} // namespace vebo::V
