"""Translates what people in a chat are likely to say: whole sentences, and word by word where there is nothing better."""

import re

from calls import answer

LANGUAGES = ("EN", "VI", "PT", "DE", "FR")

# What the made people say (see talk.py), by occasion.
SENTENCES = {
    "hello": (
        "Hello everyone!|Chào cả nhà!|Olá, pessoal!|Hallo zusammen!|Salut tout le monde !",
        "Good morning, chefs!|Chào buổi sáng các đầu bếp!|Bom dia, chefs!|Guten Morgen, ihr Köche!|Bonjour les chefs !",
        "Back in the kitchen!|Lại vào bếp đây!|De volta à cozinha!|Zurück in der Küche!|De retour en cuisine !",
    ),
    "welcome": (
        "Welcome to the team!|Chào mừng đến với đội!|Bem-vindo ao time!|Willkommen im Team!|Bienvenue dans l'équipe !",
        "Nice to have you here!|Rất vui có bạn ở đây!|Que bom ter você aqui!|Schön, dass du da bist!|Ravi de t'avoir ici !",
    ),
    "reply": (
        "Hi there!|Chào bạn!|Oi!|Hallo!|Coucou !",
        "Haha, so true!|Haha, đúng quá!|Haha, verdade!|Haha, stimmt!|Haha, tellement vrai !",
        "Good luck!|Chúc may mắn!|Boa sorte!|Viel Glück!|Bonne chance !",
        "You can do it!|Bạn làm được mà!|Você consegue!|Du schaffst das!|Tu peux le faire !",
        "Same here.|Mình cũng vậy.|Eu também.|Geht mir auch so.|Moi aussi.",
    ),
    "thanks": (
        "Thank you so much!|Cảm ơn nhiều nhé!|Muito obrigado!|Vielen Dank!|Merci beaucoup !",
        "You saved my evening!|Bạn cứu cả buổi tối của mình!|Você salvou minha noite!|Du hast meinen Abend gerettet!|Tu as sauvé ma soirée !",
    ),
    "chatter": (
        "That last level was hard.|Màn vừa rồi khó thật.|Essa última fase foi difícil.|Das letzte Level war schwer.|Ce dernier niveau était dur.",
        "Finally three stars!|Cuối cùng cũng được ba sao!|Finalmente três estrelas!|Endlich drei Sterne!|Enfin trois étoiles !",
        "Who else burned the fries today?|Hôm nay còn ai làm cháy khoai tây không?|Quem mais queimou as batatas hoje?|Wer hat heute noch die Pommes verbrannt?|Qui d'autre a brûlé les frites aujourd'hui ?",
        "My guests are in a hurry tonight.|Tối nay khách của mình vội quá.|Meus clientes estão com pressa hoje.|Meine Gäste haben es heute eilig.|Mes clients sont pressés ce soir.",
        "Upgrade the pan first, it helps a lot.|Nâng cấp chảo trước đi, đỡ lắm.|Melhore a frigideira primeiro, ajuda muito.|Verbessere zuerst die Pfanne, das hilft sehr.|Améliore d'abord la poêle, ça aide beaucoup.",
        "Now I'm hungry.|Giờ mình đói rồi.|Agora fiquei com fome.|Jetzt habe ich Hunger.|Maintenant j'ai faim.",
        "The ramen shop looks so good!|Tiệm mì đẹp quá!|O restaurante de lámen está lindo!|Der Ramenladen sieht toll aus!|Le restaurant de ramen est superbe !",
        "Just one more level...|Thêm một màn nữa thôi...|Só mais uma fase...|Nur noch ein Level...|Encore un niveau...",
        "Let's win the team quest!|Cùng thắng nhiệm vụ đội nào!|Vamos ganhar a missão do time!|Lasst uns die Teamaufgabe gewinnen!|Gagnons la quête d'équipe !",
    ),
}
WORDS = (
    "hello|xin chào|olá|hallo|bonjour", "hi|chào|oi|hi|salut", "good morning|chào buổi sáng|bom dia|guten morgen|bonjour",
    "good night|chúc ngủ ngon|boa noite|gute nacht|bonne nuit", "thank you|cảm ơn|obrigado|danke|merci",
    "thanks|cảm ơn|valeu|danke|merci", "welcome|chào mừng|bem-vindo|willkommen|bienvenue",
    "good luck|chúc may mắn|boa sorte|viel glück|bonne chance", "well done|giỏi lắm|muito bem|gut gemacht|bien joué",
    "yes|vâng|sim|ja|oui", "no|không|não|nein|non", "please|làm ơn|por favor|bitte|s'il vous plaît", "friend|bạn bè|amigo|freund|ami",
    "lives|tim|vidas|leben|vies", "life|mạng|vida|leben|vie", "team|đội|time|team|équipe", "level|màn|fase|level|niveau",
    "i need|mình cần|eu preciso|ich brauche|j'ai besoin", "help|giúp|ajuda|hilfe|aide", "today|hôm nay|hoje|heute|aujourd'hui",
    "we|chúng ta|nós|wir|nous", "you|bạn|você|du|tu", "good|tốt|bom|gut|bon", "hard|khó|difícil|schwer|difficile",
)
SAYINGS = [saying.split("|") for saying in (*(one for many in SENTENCES.values() for one in many), *WORDS)]
SAYINGS.sort(key=lambda saying: -len(saying[0]))  # a sentence goes before the words in it


def pattern(words: str):
    return re.compile(r"(?<!\w)%s(?!\w)" % re.escape(words), re.IGNORECASE)


def translate(call) -> dict:
    text, to = str(call.body["text"])[:1000], str(call.body["to_language"]).upper()
    wanted = LANGUAGES.index(to) if to in LANGUAGES else 0
    # The language in which most of the text is known is the one that it is written in.
    known = [sum(len(saying[own]) for saying in SAYINGS if pattern(saying[own]).search(text)) for own in range(len(LANGUAGES))]
    own = known.index(max(known))
    for saying in SAYINGS:
        other = saying[wanted]
        text = pattern(saying[own]).sub(lambda found: other.capitalize() if found[0][:1].isupper() and other[0].islower() else other, text)
    return {"text": text}


def add(app) -> None:
    answer(app, "/get_translate_text", translate)
